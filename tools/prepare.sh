# Sourced by ./play and ./check: one run at a time, and what the machine lacks for drawing.
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
cd "$root"

if ! command -v dotnet >/dev/null; then
    echo "Zarnock needs the .NET 10 SDK: https://dotnet.microsoft.com/download" >&2
    exit 1
fi

lock() {
    command -v flock >/dev/null || return 0
    mkdir -p out
    exec 9>out/lock
    flock -n 9 || { echo "Another ./play or ./check is building; waiting for it."; flock 9; }
}

# Compilers run for seconds: watching their own code and collecting garbage beside their work takes them more time than it saves.
building() { DOTNET_TieredPGO=0 DOTNET_gcConcurrent=0 "$@"; }

# Drawing needs a driver for OpenGL; on a machine without a graphics card Mesa draws in software.
need_driver() {
    [ "$(uname)" = Linux ] || return 0
    local lacks=""
    ldconfig -p | grep 'libGL\.so\.1' >/dev/null || lacks+=" libgl1"
    ldconfig -p | grep 'libEGL\.so\.1' >/dev/null || lacks+=" libegl1"
    compgen -G '/usr/lib/*/dri/*_dri.so' >/dev/null || compgen -G '/usr/lib/dri/*_dri.so' >/dev/null \
        || compgen -G '/usr/lib/*/libgallium*.so' >/dev/null || lacks+=" libgl1-mesa-dri"
    [ -n "$lacks" ] || return 0
    if can_install; then
        install_packages $lacks && return 0
        tail -5 out/install.log >&2
    fi
    echo "Drawing needs a graphics driver. Install it with: sudo apt-get install -y$lacks" >&2
    exit 1
}

# Formulas are tested with a font that doesn't come with the game. Without it those tests are skipped.
want_math_font() {
    [ "$(uname)" = Linux ] && can_install || return 0
    find /usr/share/fonts -name DejaVuMathTeXGyre.ttf 2>/dev/null | grep . >/dev/null || install_packages fonts-dejavu-extra || true
}

can_install() { command -v apt-get >/dev/null && [ "$(id -u)" = 0 ]; }

install_packages() {
    echo "Installing $*"
    { apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y "$@"; } >out/install.log 2>&1
}
