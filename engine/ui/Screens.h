// Builds screens from the XML files of content/screens.
//
// Every tag is an element. Its name is a style (<row>, <paper>) or a piece (<button>, <slider>); kit/ defines both.
//
//     <screen is="FuelPanel" group="hidden">
//       <top-bar key="fuel_title"/>
//       <paper right="safe" width="620" padding="s-4" gap="s-2">
//         <fact key="fuel_amount"><num id="litres"/></fact>
//         <button id="buyButton" class="primary big" icon="local_gas_station" key="fuel_buy"/>
//       </paper>
//     </screen>
//
// Attributes
//   is        classes (REGISTER_COMPONENT) that the element gets. Each of their Ref fields is filled with the element
//             below that has the field's name as its id, a list of them with all such elements. A missing one is an
//             error, unless an attribute of that name says otherwise: another id, "id?" if it may be missing, or "".
//   id        one or more names for such fields; the last is the object's name
//   class     more styles and states; Escape presses a button of the class "back" (Pointers.h)
//   group     shown, hidden or untouchable: gives it a UIGroup
//   active    "false" leaves its object switched off
//   order     of a canvas: one of the tokens `order-…`
//   repeat    so many of it; `if`: none while the value is empty
//   others    a style property (style/Properties.cpp lists them), else a field of one of its classes. Text between
//             the tags is the field `text`.
//
// Layout. Children stand in a row, a column, a grid, or on top of each other, and take the size of their content unless
// they have a size or `grow`. Any of left, right, top, bottom, inset, x, y takes one out of that flow; on an axis of
// which it says nothing it stands in the middle. Lengths read "64", "50%-600", "safe+32".
//
// Definitions stand in a kit file, or at the top of a screen for that screen alone:
//   <token name value>       a word that stands for a value; "amber-400/30" is a colour at 30 %
//   <font name faces bold>   asset keys of a face and of those that stand in for it
//   <style for="paper button.primary:pressed > icon" .../>
//   <piece name="toast" icon="info">one tag, in which {icon} is the parameter and <slot/> the children</piece>
// <include screen="start/login"/> puts in another file, and <template> holds the row of a RowList.
#pragma once

#include <map>
#include <memory>

#include "engine/object/Engine.h"
#include "engine/object/Object.h"

namespace engine {

class ScreenReader;
struct ScreenNode;

/// A mistake in a file ends in an InputError that names the file, the line and the name.
class Screens final : public System {
public:
    Screens();
    ~Screens() override;

    /// "start/login" is content/screens/start/login.xml. Each file is read once.
    Object& Load(const std::string& name, Object* parent = nullptr);
    /// From text, for tests and tools; `name` appears in messages.
    Object& Build(std::string xml, Object* parent = nullptr, std::string name = "screen");

    /// Those of all files but the kit's.
    std::vector<std::string> Names() const;

private:
    const ScreenNode& Read(const std::string& name);

    std::unique_ptr<ScreenReader> reader;
    std::multimap<std::string, std::unique_ptr<ScreenNode>> known;
};

inline Object& LoadScreen(const std::string& name, Object* parent = nullptr) {
    return Service<Screens>().Load(name, parent);
}

/// The first T in the screen.
template <class T>
T& LoadScreen(const std::string& name, Object* parent = nullptr) {
    T* found = LoadScreen(name, parent).GetInChildren<T>(Among::All);
    ASSERT(found, "the screen ", name, " lacks the class that was asked for");
    return *found;
}

}  // namespace engine
