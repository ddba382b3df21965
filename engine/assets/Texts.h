// The texts of the player's language, by key, and the labels that wait for them.
#pragma once

#include <map>
#include <optional>

#include "engine/assets/Culture.h"
#include "engine/assets/Handle.h"
#include "engine/object/Engine.h"
#include "engine/object/Event.h"

namespace engine {

/// All texts of one language. Its asset key is the language's code: "en", "pt-BR".
struct TextTable {
    static constexpr std::string_view assetType = "texts";
    void Encode(ByteWriter& writer) const { writer.Write(texts); }
    static TextTable Decode(ByteReader& reader);

    std::map<std::string, std::string, std::less<>> texts;
};

/// What a label offers so that Texts can write it.
class TextTarget {
public:
    virtual const std::string& ShownText() const = 0;
    virtual void ShowText(std::string_view text) = 0;

protected:
    TextTarget() = default;
    TextTarget(const TextTarget&) {}
    ~TextTarget() { CancelPendingTexts(); }

    /// A label calls this when its text is set directly, but not in ShowText.
    void CancelPendingTexts() {
        if (!pendingTexts.IsEndless()) std::exchange(pendingTexts, Life()).End();
    }

private:
    friend class Texts;
    Life pendingTexts;
};

class Texts final : public System {
public:
    using Variables = std::vector<std::pair<std::string, std::string>>;  // {"{COUNT}", "2"}

    /// Begins with the saved language, else the device's, else English.
    Texts();
    /// Told by the application at its start; until then the device is English.
    void SetDeviceCulture(std::string_view code);

    std::vector<std::string> Languages() const;
    const std::string& Language() const { return language.Code(); }
    bool IsRightToLeft() const;
    /// By its exact code; false if there is no such language. The choice is saved.
    bool Select(std::string_view code);
    /// Also in an earlier run.
    bool HasSelected() const;
    /// When the table of a newly selected language is there.
    Event<> languageChanged{"Texts.languageChanged"};

    /// True once the table is there or has failed.
    bool IsReady() const { return isReady; }
    bool HasFailed() const { return isReady && !table; }

    // These return at once and act as soon as the table is there, in the order of the calls on a label. A missing key
    // counts as an empty text.

    /// Drops what is pending for the label.
    void Set(TextTarget& label, std::string_view key, std::string_view ending = {});
    void Append(TextTarget& label, std::string_view key);
    /// Replaces every occurrence of each name in the looked-up text, one name after the other.
    void SetWith(TextTarget& label, std::string_view key, Variables variables, std::function<void()> onDone = {});

    /// Inside the call, even if the table has to be fetched for it. None for a missing key.
    std::optional<std::string> Get(std::string_view key);
    /// A missing one is blank, with a warning.
    std::string GetOrBlank(std::string_view key);
    /// A missing key gives an empty text.
    std::string GetWith(std::string_view key, const Variables& variables);

    /// By the rules of the selected language.
    std::string Upper(std::string_view text) const { return language.Upper(text); }
    /// Numbers follow the device, and the language where the device's region does not speak that.
    Culture numbers;

private:
    struct PendingWrite {
        Life request;
        std::function<void()> write;
    };

    std::string FirstLanguage() const;
    void Switch(std::string_view code, bool isChange);
    void WhenReady(TextTarget& label, std::function<void()> write);

    Culture language;
    Handle<TextTable> table;
    NewestRequest tableRequest;
    bool isReady = false;
    std::vector<PendingWrite> pending;
};

}  // namespace engine
