// Records under keys: the title's, those that the client writes, and those that it may only read.
#pragma once

#include "server/rules/Call.h"

namespace server {

wire::DataReply GetTitleData(Call& call, const wire::DataRequest& request);
wire::TitleNewsReply GetTitleNews(Call& call, const wire::Nothing& request);
wire::DataReply GetUserData(Call& call, const wire::DataRequest& request);
/// A field that is refused keeps its old value. No money or right follows from these records alone.
wire::Nothing UpdateUserData(Call& call, const wire::DataWrite& request);
wire::DataReply GetReadOnlyData(Call& call, const wire::DataRequest& request);
wire::StatisticsReply GetStatistics(Call& call, const wire::StatisticsRequest& request);

}  // namespace server
