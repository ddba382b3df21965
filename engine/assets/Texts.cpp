#include "engine/assets/Texts.h"

#include <unicode/locid.h>
#include <unicode/uloc.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Preferences.h"

namespace engine {
namespace {

// Version 1.0 called it "SelectedLanguage", and wrote "en" there for everybody.
constexpr std::string_view LanguagePreference = "ChosenLanguage";

/// Even where the code doesn't say so: "Hant" for "zh-TW".
std::string ScriptOf(const std::string& code) {
    icu::Locale locale = icu::Locale::createCanonical(code.c_str());
    UErrorCode status = U_ZERO_ERROR;
    locale.addLikelySubtags(status);
    return locale.getScript();
}

/// "de-CH" for German in Switzerland. "de-US" counts as "de", for nobody speaks it there.
Culture SpokenWhere(const Culture& language, const Culture& device) {
    return Culture(Concat(language.Language(), "-", device.Code().substr(device.Code().rfind('-') + 1)));
}

void ReplaceAll(std::string& text, std::string_view name, std::string_view value) {
    if (name.empty()) return;
    for (size_t at = text.find(name); at != std::string::npos; at = text.find(name, at + value.size()))
        text.replace(at, name.size(), value);
}

}  // namespace

TextTable TextTable::Decode(ByteReader& reader) {
    auto rows = reader.Get<std::vector<std::pair<std::string, std::string>>>();
    return {{std::make_move_iterator(rows.begin()), std::make_move_iterator(rows.end())}};
}

Texts::Texts() {
    isReady = Languages().empty();
    if (!isReady) Switch(FirstLanguage(), false);
}

std::vector<std::string> Texts::Languages() const { return Service<Assets>().Keys<TextTable>(); }

void Texts::SetDeviceCulture(std::string_view code) {
    numbers = Culture(code);
    if (const std::string first = FirstLanguage(); first != Language()) return Switch(first, true);
    numbers = SpokenWhere(language, numbers);
}

std::string Texts::FirstLanguage() const {
    const std::vector<std::string> languages = Languages();
    const std::string saved = Service<Preferences>().GetText(LanguagePreference);
    for (const std::string& wish : {saved, numbers.Code(), numbers.Language()})
        if (std::ranges::count(languages, wish) > 0) return wish;
    std::string related = "en";
    for (const std::string& code : languages) {
        if (!code.starts_with(numbers.Language() + "-")) continue;
        if (ScriptOf(code) == ScriptOf(numbers.Code())) return code;
        related = code;
    }
    return related;
}

bool Texts::IsRightToLeft() const { return uloc_isRightToLeft(Language().c_str()); }

bool Texts::Select(std::string_view code) {
    if (std::ranges::count(Languages(), code) == 0) return false;
    Service<Preferences>().SetText(LanguagePreference, code);
    if (code != Language() || HasFailed()) Switch(code, true);
    return true;
}

bool Texts::HasSelected() const { return Service<Preferences>().Has(LanguagePreference); }

void Texts::Switch(std::string_view code, bool isChange) {
    language = Culture(code);
    numbers = SpokenWhere(language, numbers);
    table = Handle<TextTable>(code);
    isReady = false;
    tableRequest.Load<TextTable>(code, [this, isChange](const Handle<TextTable>&) {
        // A write that is asked for meanwhile goes to the end of the line.
        for (size_t i = 0; i < pending.size(); ++i) {
            const PendingWrite next = std::move(pending[i]);
            if (next.write && next.request.IsAlive()) next.write();
        }
        pending.clear();
        isReady = !tableRequest.IsPending();
        if (isChange && isReady) languageChanged.Raise();
    });
}

void Texts::WhenReady(TextTarget& label, std::function<void()> write) {
    if (isReady) return write();
    if (label.pendingTexts.IsEndless()) label.pendingTexts = Life::Begin();
    pending.push_back({label.pendingTexts, std::move(write)});
}

void Texts::Set(TextTarget& label, std::string_view key, std::string_view ending) {
    label.CancelPendingTexts();
    WhenReady(label, [this, &label, key = std::string(key), ending = std::string(ending)] {
        label.ShowText(GetOrBlank(key) + ending);
    });
}

void Texts::Append(TextTarget& label, std::string_view key) {
    WhenReady(label, [this, &label, key = std::string(key)] { label.ShowText(label.ShownText() + GetOrBlank(key)); });
}

void Texts::SetWith(TextTarget& label, std::string_view key, Variables variables, std::function<void()> onDone) {
    label.CancelPendingTexts();
    WhenReady(label,
              [this, &label, key = std::string(key), variables = std::move(variables), onDone = std::move(onDone)] {
                  label.ShowText(GetWith(key, variables));
                  if (onDone) onDone();
              });
}

std::optional<std::string> Texts::Get(std::string_view key) {
    Service<Assets>().Complete(table);
    if (!table) return std::nullopt;
    const auto found = table->texts.find(key);
    return found == table->texts.end() ? std::nullopt : std::optional(found->second);
}

std::string Texts::GetOrBlank(std::string_view key) {
    std::optional<std::string> text = Get(key);
    if (!text && !key.empty()) LOG_WARNING("There is no text \"", key, "\".");
    return std::move(text).value_or("");
}

std::string Texts::GetWith(std::string_view key, const Variables& variables) {
    std::string text = GetOrBlank(key);
    for (const auto& [name, value] : variables) ReplaceAll(text, name, value);
    return text;
}

}  // namespace engine
