# The Debian packages that the program stands on, each as one target or list.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
include(GoogleTest)

pkg_check_modules(SDL2 REQUIRED IMPORTED_TARGET sdl2)
pkg_check_modules(EPOXY REQUIRED IMPORTED_TARGET epoxy)
pkg_check_modules(FREETYPE REQUIRED IMPORTED_TARGET freetype2)
pkg_check_modules(HARFBUZZ REQUIRED IMPORTED_TARGET harfbuzz)
pkg_check_modules(ICU REQUIRED IMPORTED_TARGET icu-uc icu-i18n)
pkg_check_modules(OPENAL REQUIRED IMPORTED_TARGET openal)
pkg_check_modules(VORBIS REQUIRED IMPORTED_TARGET vorbisfile vorbis ogg)
pkg_check_modules(CURL REQUIRED IMPORTED_TARGET libcurl)
pkg_check_modules(OPENSSL REQUIRED IMPORTED_TARGET openssl)
pkg_check_modules(ZLIB REQUIRED IMPORTED_TARGET zlib)
find_library(BOX2D_LIBRARY box2d REQUIRED)
find_library(TINYGLTF_LIBRARY tinygltf REQUIRED)
find_library(STB_LIBRARY stb REQUIRED)

add_library(LibMath INTERFACE)
target_compile_definitions(LibMath INTERFACE GLM_FORCE_LEFT_HANDED GLM_FORCE_CTOR_INIT GLM_ENABLE_EXPERIMENTAL)
add_library(Lib::Math ALIAS LibMath)

set(ENGINE_LIBRARIES
  PkgConfig::SDL2 PkgConfig::EPOXY PkgConfig::FREETYPE PkgConfig::HARFBUZZ PkgConfig::ICU PkgConfig::OPENAL
  PkgConfig::VORBIS PkgConfig::CURL PkgConfig::OPENSSL PkgConfig::ZLIB
  ${BOX2D_LIBRARY} ${TINYGLTF_LIBRARY} ${STB_LIBRARY} Threads::Threads)
