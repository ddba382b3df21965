# Writes the file FONT into a source file, OUTPUT.

file(READ ${FONT} bytes HEX)
string(REGEX REPLACE "(..)" "\\\\x\\1" bytes "${bytes}")
set(source "#include <string_view>\n\nnamespace engine {\n\nstd::string_view LetterFont() {\n")
string(APPEND source "    static constexpr char bytes[] = \"${bytes}\";\n    return {bytes, sizeof bytes - 1};\n}\n\n")
file(WRITE ${OUTPUT} "${source}}  // namespace engine\n")
