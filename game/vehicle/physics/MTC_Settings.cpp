#include "game/vehicle/physics/MTC_Settings.h"

#include "engine/assets/Assets.h"

namespace game {
namespace {

void ReadTable(std::string_view key, RecordView record) {
    const Handle<Data> table = Service<Assets>().LoadNow<Data>(key);
    if (!table) return;
    if (const ReadResult result = SetFields(record, table->text, {.refuseUnknownKeys = true}); !result)
        LOG_ERROR(key, ": ", result.error);
}

}  // namespace

MTC_Settings::MTC_Settings() {
    ReadTable("MTCAssets/MTC_Settings", FieldsOf(*this));
    Service<Assets>().Complete(contactParticles);
    Service<Assets>().Complete(skidmarksManager);
}

MTC_GroundMaterials::MTC_GroundMaterials() {
    ReadTable("MTCAssets/MTC_GroundMaterials", FieldsOf(*this));
    if (frictions.size() < LeastRows) {
        LOG_ERROR("MTCAssets/MTC_GroundMaterials needs ", int(LeastRows), " rows; the missing ones are dry road");
        frictions.resize(LeastRows);
    }
    for (const GroundMaterialFrictions& row : frictions) Service<Assets>().Complete(row.groundParticles);
}

}  // namespace game
