// A story speaks English, and finds its words in whatever language is shown.
#pragma once

#include <string>
#include <string_view>

namespace stories {

/// In any case; * stands for any letters. Several texts, names and numbers may follow each other: "Bern Office 2/2".
bool Says(std::string_view shown, std::string_view words);
/// The same, but in the very language that is shown.
bool SaysAsWritten(std::string_view shown, std::string_view words);

/// All numbers as code writes them: "1234.5 km" for a German "1.234,5 km".
std::string WithPlainNumbers(std::string_view shown);

}  // namespace stories
