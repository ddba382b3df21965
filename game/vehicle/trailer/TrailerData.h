// A catalogue of trailers, and the point of a scene that places one of them.
#pragma once

#include "engine/assets/Template.h"
#include "game/records/Record.h"

namespace game {

struct TrailerDataOnly {
    Handle<Template> Trailer;
    std::string TrailerImg;  // the key of a sprite
    FIELDS(TrailerDataOnly, Trailer, TrailerImg)
};

struct TrailerData {
    struct ShortcutDataRecord2 {
        std::string m_Name;
        TrailerDataOnly m_TrailPrefab;
        int m_carindex = 0;
        float price = 0;
        std::string front_image;
        float power = 0, brake = 0, suspension = 0;
        int upgrdIndex = 0;
        std::vector<float> upgrdPowerArray, upgrdBrakeArray, upgrdSuspensionArray, PRICEupgradeArray;
        bool is_purchased = false, is_activecar = false, is_testing = false;
        FIELDS(ShortcutDataRecord2, m_Name, m_TrailPrefab, m_carindex, price, front_image, power, brake, suspension,
               upgrdIndex, upgrdPowerArray, upgrdBrakeArray, upgrdSuspensionArray, PRICEupgradeArray, is_purchased,
               is_activecar, is_testing)
    };

    std::string AB_TestValue;
    std::vector<ShortcutDataRecord2> m_elementlist;
    FIELDS(TrailerData, AB_TestValue, m_elementlist)
};

class TruckSpawnPoint final : public Component {
public:
    NESTED_ENUM(Trails, trails1, trails2);

    Color m_color;
    Trails m_trails = Trails::trails1;
    int m_TrailValue = 0;
    FIELDS(TruckSpawnPoint, m_color, m_trails, m_TrailValue)

private:
    void Started() override;
};

}  // namespace game
