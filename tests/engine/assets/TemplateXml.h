// Reads the description of a template or scene from XML.
//
//     <Object name="Gate" position="0 0 4" rotation="0 90 0" tag="garage" layer="Garage">
//         <Barrier bar="Bar" seconds="2.5"/>
//         <Object name="Bar" active="false"/>
//         <Object name="Lamp" template="StreetLamp">
//             <Object name="Bulb"><Light range="20" enabled="false"/></Object>
//         </Object>
//     </Object>
//
// Every element but Object is a component, its attributes are fields. A scene has <Scene> around its roots.
#pragma once

#include "engine/assets/Template.h"

namespace engine {

struct XmlTree {
    TemplateObject root;
    bool isScene = false;
};

/// Gives the number of a layer that a file calls by name.
using LayerNames = std::function<std::optional<int>(std::string_view name)>;

/// Throws InputError with file and line.
XmlTree ReadTemplateXml(std::string_view xml, std::string_view fileName, const LayerNames& layerNames = {});

}  // namespace engine
