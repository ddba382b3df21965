// Words on a screen, in any script.
#pragma once

#include "engine/assets/Texts.h"
#include "engine/ui/Graphic.h"

namespace engine {

class Paragraph;

/// Face, size, colour, alignment, lines and shrinking come from the style.
class Text : public Graphic, public TextTarget {
public:
    Text();
    ~Text() override;

    const std::string& ShownText() const override { return text; }
    /// An equal text costs nothing.
    void SetText(std::string_view value);
    /// The text of that key, also after a change of language.
    void SetKey(std::string_view value);
    const std::string& Key() const { return key; }
    /// None: the style's again.
    void SetColor(std::optional<Color> color) { OwnElement().SetColor(color); }

    /// Characters as a reader counts them. The lines stay where the whole text puts them.
    int CharacterCount();
    void ShowCharacters(int count) { shownCharacters = count; }
    void ShowAllCharacters() { shownCharacters = -1; }
    int ShownCharacters() {
        return shownCharacters < 0 ? CharacterCount() : std::min(shownCharacters, CharacterCount());
    }

    /// Where a caret stands behind so many characters of a single line, from the left end of that line.
    float CaretOffset(int characters);

    /// It does not fit even at its smallest, and ends in an ellipsis.
    bool IsCut();
    void FollowLanguage();

    bool markup = false;  // <b>, <color=#RRGGBB>, <size=80%>; never for what players have written

    void ShowText(std::string_view value) override;
    float NaturalWidth() override;
    float HeightFor(float width) override;
    void Paint(Brush& brush, const Area& content, Color textColor) override;

protected:
    void Created() override { FollowLanguage(); }

private:
    struct Shaped;

    Paragraph& UpToDate();
    void ShapeAnew();
    /// Breaks the lines and returns the font size at which they fit.
    float Fit(float width);
    float LineHeight(float size);
    void PaintGlyphs(Brush& brush, const Area& content, float size, Color color, float grow);

    std::string text;
    std::string key;
    FIELDS(Text, text, key, markup)

    std::unique_ptr<Shaped> shaped;
    bool textIsNew = true;
    int shownCharacters = -1;
};

}  // namespace engine
