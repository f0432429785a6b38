# Shared by ./play and ./test: installs missing packages, then builds.

packages=(
    clang-19 lld-19 cmake ninja-build pkg-config
    libsdl2-dev libepoxy-dev libglm-dev libbox2d-dev libtinygltf-dev libstb-dev nlohmann-json3-dev libimgui-dev
    libboost-dev libopenal-dev libvorbis-dev libfreetype-dev libharfbuzz-dev libicu-dev libcurl4-openssl-dev
    libssl-dev zlib1g-dev libgtest-dev libgmock-dev libbenchmark-dev
    libgl1-mesa-dri libegl1 libgl1
    fonts-quicksand fonts-noto-core fonts-noto-cjk fonts-noto-color-emoji
)

install_packages() {
    local installed missing=() package
    installed=$(dpkg-query -W -f ' ${Package}:${db:Status-Status} ' "${packages[@]}" 2>/dev/null || true)
    for package in "${packages[@]}"; do
        [[ $installed == *" $package:installed "* ]] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    if [ "$(id -u)" -ne 0 ]; then
        echo "Some packages are missing. Install them, then call again:" >&2
        echo "  sudo apt-get install ${missing[*]}" >&2
        exit 1
    fi
    echo "Installing ${#missing[@]} packages ..."
    export DEBIAN_FRONTEND=noninteractive
    apt-get update -qq
    apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# build [TARGET ...]: everything, or only these.
build() {
    local log=build/configure.log
    if [ ! -f build/build.ninja ]; then
        mkdir -p build
        cmake --preset release >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
    fi
    # People see how far it is; a log only hears of problems.
    local quiet=--quiet
    [ -t 2 ] && quiet=
    cmake --build build -- $quiet "$@" >&2
}
