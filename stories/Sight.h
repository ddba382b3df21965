// What a player could see and reach on the screen at this moment. Nothing here waits, or changes anything.
#pragma once

#include "engine/ui/Touchable.h"
#include "stories/Target.h"

namespace stories {

using engine::Element;
using engine::Vec2;

/// Those that are drawn, in the order of the screen. Target.h tells the language of the path.
std::vector<Element*> FindShown(std::string_view path);
/// Of itself and all groups around it.
float OpacityOf(const Element& element);
/// The loading screen, busy overlay, error or input block that lies over it, or null.
Element* CurtainOver(const Element& element);
/// The pop-up of an error, or null.
Element* ShownError();

/// All that a finger could use now, or after scrolling a list.
std::vector<Element*> ControlsInReach();
bool TakesPresses(const Element& element);
/// What a press on the element would operate: itself or the nearest around it, else the element.
Element& ControlOf(Element& element);
/// A pixel at which a finger would press it and nothing else.
std::optional<Vec2> PointOn(Element& control);
bool IsRefusing(const Element& control);
/// The scroll view that has it out of view, or null.
Element* ScrolledOutOf(const Element& element);
/// A point of the element, 0..1 from its top left, in pixels.
Vec2 PixelOf(const Element& element, Vec2 share);

/// The shown texts in it, joined by spaces, without markup.
std::string WordsIn(Element& element);
/// A short path that names just this one.
std::string AddressOf(Element& element);
/// "MainMenuPanel, DialogPanel"
std::string ShownPanels();
/// Why a finger can't use what the path names.
std::string ObstacleTo(std::string_view path);
/// The panels, every visible text and every control within reach, one a line.
std::string DescribeScreen();

}  // namespace stories
