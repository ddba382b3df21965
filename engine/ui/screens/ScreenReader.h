// Reads kit and screen files into nodes. Screens.h tells the language.
#pragma once

#include <deque>
#include <map>

#include <pugixml.hpp>

#include "engine/ui/screens/ScreenNode.h"

namespace engine {

/// Every mistake ends in an InputError that names file and line.
class ScreenReader {
public:
    /// Tokens, fonts, styles and pieces for all screens.
    void ReadKit(std::string name, std::string text);
    ScreenNode ReadScreen(std::string name, std::string text);

    /// Gives the screen that an <include> names.
    std::function<const ScreenNode&(const std::string& name)> include;

private:
    struct File;
    struct Piece {
        const File* file;
        pugi::xml_node definition;
    };
    struct File {
        std::string name;
        std::string text;
        pugi::xml_document document;
        std::map<std::string, Piece, std::less<>> pieces;

        std::string PlaceOf(pugi::xml_node node) const;
    };
    struct Attribute {
        std::string name;
        std::string value;
    };
    /// Where a tag is read: in a screen, or in one use of a piece.
    struct Context {
        const File* file;
        int scope;
        std::vector<Attribute> parameters;
        pugi::xml_node use;              // whose children go into the <slot>
        const Context* outer = nullptr;  // in which that was written
        int depth = 0;

        std::string Filled(std::string_view value) const;
    };

    File& Parse(std::string name, std::string text);
    bool ReadDefinition(File& file, pugi::xml_node node, std::optional<StyleName> screen);
    void ReadStyle(pugi::xml_node node, std::optional<StyleName> screen);
    const Piece* FindPiece(std::string_view tag, const File& file) const;

    void ReadChildren(pugi::xml_node parent, const Context& context, ScreenNode& into);
    ScreenNode ReadTag(pugi::xml_node tag, const Context& context);
    ScreenNode ReadPieceUse(const Piece& piece, pugi::xml_node use, const Context& context,
                            std::vector<Attribute>& attributes);
    void Apply(const Attribute& attribute, int scope, ScreenNode& node);

    std::deque<File> files;
    std::map<std::string, Piece, std::less<>> pieces;
    int scopes = 0;
};

}  // namespace engine
