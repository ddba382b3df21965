// The cities that are only names beyond the edge of the map.
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

ENUM(OtherCities, Seattle, Boston, Toronto, Vancouver, Chicago, San_Francisco, Los_Angeles, Dallas, Atlanta,
     Washington_DC, New_York, Mexico, Havana, Guatemala, Panama, Caracas, Bogota, Quito, Lima, Brasilia, Rio_de_Janerio,
     Sao_Paulo, Santiago, Buenos_Aires, Montevideo, Nuuk, Reykjavik, Oslo, Stockholm, Helsinki, Rabat, Tripoli, Cairo,
     Dakar, Abuja, Luanda, Cape_Town, Khartoum, Riyadh, Baghdad, Tehran, Tashkent, Arkhangelsk, Tyumen, Nur_Sultan,
     Novosibirsk, Yakutsk, Ulaanbaatar, Beijing, Shanghai, Tokyo, New_Delhi, Dhaka, Bangkok, Kuala_Lumpur, Jakarta,
     Port_Moresby, Perth, Melbourne, Sydney, Wellington, Antananarivo, Asuncion, Astana, Bangalore, Chongqing, Kabul,
     Karachi, Manaus, Nairobi, Sochi);

struct OtherCitiesCS {
    std::string name;  // as it is shown
    OtherCities city = OtherCities::Seattle;
    Ref<Object> cityTransform;  // in the miniature world, and named like it
    FIELDS(OtherCitiesCS, name, city, cityTransform)
};

}  // namespace game
