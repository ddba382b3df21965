#include "stories/Wording.h"

#include <fnmatch.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "engine/object/Strings.h"

namespace stories {

using namespace engine;

namespace {

constexpr std::string_view Digits = "0123456789";

std::string WithPlainNumbers(std::string_view text, const Culture& culture) {
    const auto signIn = [](const std::string& number) {
        const size_t sign = number.find_first_not_of(Digits);
        return number.substr(sign, number.find_first_of(Digits, sign) - sign);
    };
    const std::string group = signIn(culture.Grouped(12'345'678)), decimal = signIn(culture.Fixed(0.5, 1));
    std::string plain;
    for (size_t at = 0; at < text.size();) {
        const auto stands = [&](const std::string& sign) {
            const std::string_view rest = text.substr(at);
            return rest.starts_with(sign) && rest.find_first_of(Digits) == sign.size();
        };
        const bool isInNumber = at > 0 && std::isdigit(uint8_t(text[at - 1]));
        const bool isGroup = isInNumber && stands(group), isDecimal = isInNumber && !isGroup && stands(decimal);
        if (!isGroup) plain += isDecimal ? '.' : text[at];
        at += isGroup ? group.size() : isDecimal ? decimal.size() : 1;
    }
    return plain;
}

void ReplaceAll(std::string& text, std::string_view old, std::string_view by) {
    for (size_t at = text.find(old); at != text.npos; at = text.find(old, at)) text.replace(at, old.size(), by);
}

/// As it is compared: without markup and percent signs, in one kind of number, blank and case.
std::string Plain(std::string_view text, const Culture& culture) {
    std::string plain;
    bool inTag = false;
    for (const char letter : WithPlainNumbers(text, culture)) {
        inTag |= letter == '<';
        if (!inTag) plain += letter == '\n' ? ' ' : letter;
        inTag &= letter != '>';
    }
    for (const std::string_view blank : {"\u00A0", "\u202F"}) ReplaceAll(plain, blank, " ");
    for (const std::string_view sign : {"%", "\u200E", "\u200F"}) ReplaceAll(plain, sign, "");
    ReplaceAll(plain, "  ", " ");
    return Service<Texts>().Upper(Trimmed(plain));
}

/// Any letters may stand where a value is filled in.
std::string WithOpenGaps(std::string text) {
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{', open))
        text.replace(open, text.find('}', open) + 1 - open, "*");
    return text;
}

bool Fits(const std::string& text, std::string_view pattern) {
    std::string escaped;
    for (const char letter : pattern) escaped += std::strchr("?[\\", letter) ? Concat('\\', letter) : Concat(letter);
    return fnmatch(escaped.c_str(), text.c_str(), 0) == 0;
}

/// From English to the language that is shown.
class Dictionary {
public:
    explicit Dictionary(const std::string& language) : language(language) {
        Handle<TextTable> english("en");
        Service<Assets>().Complete(english);
        for (const auto& [key, text] : english->texts)
            if (std::string said = WithOpenGaps(Plain(text, Culture())); said.find_first_not_of("*,-/. ") != said.npos)
                texts.emplace_back(std::move(said),
                                   WithOpenGaps(Plain(Service<Texts>().GetOrBlank(key), Service<Texts>().numbers)));
    }

    /// The phrase itself, and what each text has that may say it.
    const std::vector<std::string>& Find(const std::string& phrase) {
        const auto [found, isNew] = phrases.try_emplace(phrase, 1, phrase);
        const std::string_view before = phrase.starts_with('*') ? "*" : "", after = phrase.ends_with('*') ? "*" : "";
        if (isNew)
            for (const auto& [english, own] : texts)
                if (Fits(english, phrase) || Fits(phrase, english)) found->second.push_back(Concat(before, own, after));
        return found->second;
    }

    const std::string language;

private:
    std::vector<std::pair<std::string, std::string>> texts;
    std::map<std::string, std::vector<std::string>> phrases;
};

/// `said` is the pattern of what has been translated already.
bool SaysOn(Dictionary& dictionary, const std::string& shown, const std::string& said, const std::string& words) {
    if (words.empty()) return Fits(shown, said);
    if (!Fits(shown, said + '*')) return false;
    for (size_t end = words.size(); end != words.npos && end > 0; end = words.rfind(' ', end - 1)) {
        const std::string rest = end < words.size() ? words.substr(end + 1) : "";
        for (const std::string& phrase : dictionary.Find(words.substr(0, end)))
            if (SaysOn(dictionary, shown, Concat(said, phrase, rest.empty() ? "" : " "), rest)) return true;
    }
    return false;
}

}  // namespace

bool Says(std::string_view shown, std::string_view words) {
    if (SaysAsWritten(shown, words)) return true;
    const Texts& texts = Service<Texts>();
    if (texts.Language() == "en") return false;
    static std::optional<Dictionary> dictionary;
    if (!dictionary || dictionary->language != texts.Language()) dictionary.emplace(texts.Language());
    return SaysOn(*dictionary, Plain(shown, texts.numbers), "", Plain(words, Culture()));
}

bool SaysAsWritten(std::string_view shown, std::string_view words) {
    return Fits(Plain(shown, Service<Texts>().numbers), Plain(words, Culture()));
}

std::string WithPlainNumbers(std::string_view shown) { return WithPlainNumbers(shown, Service<Texts>().numbers); }

}  // namespace stories
