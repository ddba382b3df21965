// The drawn symbols that the icon font lacks.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Bytes.h"

namespace engine {

struct IconPicture {
    std::string name;
    int side = 0;
    bool takesTextColor = false;  // drawn in white, to be tinted
    Bytes pixels;                 // red, green and blue times alpha, and alpha
};

struct IconSet {
    static constexpr std::string_view assetType = "icons";
    static constexpr std::string_view Key = "icons";
    static constexpr std::string_view FontKey = "fonts/icons";

    void Encode(ByteWriter& writer) const {
        for (const IconPicture& icon : icons) writer.Write(icon.name, icon.side, icon.takesTextColor, icon.pixels);
    }
    static IconSet Decode(ByteReader& reader) {
        IconSet set;
        while (reader.Remaining() > 0) {
            IconPicture& icon = set.icons.emplace_back();
            reader.Read(icon.name, icon.side, icon.takesTextColor, icon.pixels);
        }
        return set;
    }

    std::vector<IconPicture> icons;
};

}  // namespace engine
