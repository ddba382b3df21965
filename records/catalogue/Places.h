// The places of the world.
#pragma once

#include "records/Record.h"

namespace records {

ENUM(RegionType, None, Asia, Africa, NorthAmerica, SouthAmerica, Antarctica, Europe, Australia, FarEast, MiddleEast,
     CentralAmerica);
ENUM(CountryType, None, Russia, France, Ukraine, Romania, Serbia, CzechRepublic, Hungary, Germany, Italy, Belarus,
     Poland, Belgium, Holland, England, Switzerland, Spain, Turkey, Syria, Libya, Lebanon, Israel, Jordan, Sweetcorn,
     Eritrea, Sudan, Ethiopia, SaudiArabia, India, Iraq, Iran, Kuwait, Bahrain, Qatar, UAE, Turkmenistan, Afghanistan,
     Pakistan, Egypt, Canada, UnitedStates);
ENUM(CityType, None, Moscow, Bucharest, Belgrade, Kyiv, Prague, Budapest, Berlin, Odessa, Venice, Minsk, Warsaw, Rome,
     Florence, Milano, Brussels, Amsterdam, London, Calais, Dover, Zurich, Rotterdam, Paris, Bern, Lyon, Madrid,
     Strasbourg, Istanbul, Adana, AddisAbaba, Amman, Ankara, Ashgabat, Asmara, Baghdad, Beirut, Bolu, Cairo, Doha,
     Dubai, Islamabad, Kabul, Khartoum, KuwaitCity, Manama, Mecca, Nevsehir, Riyadh, Tehran, TelAviv, Sivas, Malatya,
     KahramanMaras, Hatay, AbuSimbel, Minya, Atlanta, Boston, Charlotte, FlinFlon, Miami, Montreal, NewYork, Orlando,
     Ottawa, QuebecCity, Regina, StLouis, ThunderBay, Toronto, Washington, Winnipeg, Trois, Rivieres, Dryden);
ENUM(VillageType, None, Edirne, Craiova, Galati, Chernihiv, Babruysk, Vyazma, Subotica, Miskolc, Poznan, Hannover,
     Dresden, Oderzo, Parma, Perugia, Turin, Lausanne, Winterthur, Nancy, Antwerp, Nijmegen, Dunkirk, Auxerre, Valence,
     Zaragoza, Abbeville, Dessie, Mashhad, Kassala, Rutba, Damascus, Sinop, Luxor, AbuDhabi, Lahore, Dongolo, Dammam,
     Dhalm, Hamedan, Djibouti, Herat, Kermanshah, Aswan, Ludhiana, Damghan, Tabriz, Nashville, Columbia, SwanRiver,
     Scranton, Jacksonville, Sudbury, SwiftCurrent, Buffalo, Philadelphia, Richmond, NewHaven, Pittsburg, Cleveland,
     Meridian);
ENUM(CityPlaceType, None, Garage, Port);
ENUM(SpecialRoadType, None, Mountain, Marble, CoalMine, Mine, Frozen, Volcano);
ENUM(StationType, None, Beginner, Easy, Intermediate, Hard, Insane, Impossible);

}  // namespace records
