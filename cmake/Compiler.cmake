# One set of flags and one precompiled header for the whole house.

set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/bin)

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()

# Prices and gains are defined in 32-bit float: no contraction, never fast maths.
set(flags -std=c++20 -pthread -ffp-contract=off -gline-tables-only -DGLM_ENABLE_EXPERIMENTAL -DGLM_FORCE_CTOR_INIT)
if(RIGWAY_SANITIZE)
    set(checks -fsanitize=address,undefined -fno-sanitize-recover=undefined)
    list(APPEND flags -O1 -fno-omit-frame-pointer -D_GLIBCXX_ASSERTIONS ${checks})
    add_link_options(${checks})
else()
    list(APPEND flags -O2)
endif()

add_compile_options(${flags} -Wall -Wextra -Werror -Wno-missing-field-initializers -Wno-unused-parameter)
# The stable sort of libstdc++ 12 uses a function that it has itself deprecated.
add_compile_options(-Wno-deprecated-declarations)
add_compile_definitions(RIGWAY_DEVELOPMENT=$<BOOL:${RIGWAY_DEVELOPMENT}>)
add_link_options(-pthread -fuse-ld=lld-19)
include_directories(${PROJECT_SOURCE_DIR})

# A precompiled header holds its own path, which would keep checkouts from sharing the compiler cache. The cache is
# told to trust the checksum beside it instead, which covers all that the header is made from.
set(RIGWAY_PCH ${PROJECT_BINARY_DIR}/Common.pch)
set(common ${PROJECT_SOURCE_DIR}/cmake/Common.h)
file(SHA256 ${common} common_sum)
file(CONFIGURE OUTPUT ${RIGWAY_PCH}.sum CONTENT "${common_sum} ${CMAKE_CXX_COMPILER_VERSION} ${flags}")
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${common})
add_custom_command(
    OUTPUT ${RIGWAY_PCH}
    COMMAND ${CMAKE_CXX_COMPILER} ${flags} -fpch-instantiate-templates -MD -MF ${RIGWAY_PCH}.d
            -x c++-header ${common} -o ${RIGWAY_PCH}
    DEPENDS ${common}
    DEPFILE ${RIGWAY_PCH}.d
    COMMENT "Precompiling the common headers")
add_custom_target(common_headers DEPENDS ${RIGWAY_PCH})
