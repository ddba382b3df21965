# Writes the shaders of this folder into one source file, OUTPUT.

file(GLOB shaders ${CMAKE_CURRENT_LIST_DIR}/*.glsl)
set(source "#include \"engine/render/shaders/ShaderFiles.h\"\n\n")
string(APPEND source "std::string_view engine::ShaderFile(std::string_view name) {\n")
foreach(shader ${shaders})
    cmake_path(GET shader FILENAME name)
    file(READ ${shader} text)
    string(APPEND source "    if (name == \"${name}\") return R\"glsl(${text})glsl\";\n")
endforeach()
file(WRITE ${OUTPUT} "${source}    return {};\n}\n")
