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

# Drawing needs a driver for OpenGL; on a machine without a graphics card Mesa draws in software.
need_driver() {
    [ "$(uname)" = Linux ] || return 0
    local lacks=""
    ldconfig -p | grep 'libEGL\.so\.1' >/dev/null || lacks+=" libegl1"
    compgen -G '/usr/lib/*/dri/*_dri.so' >/dev/null || compgen -G '/usr/lib/dri/*_dri.so' >/dev/null \
        || compgen -G '/usr/lib/*/libgallium*.so' >/dev/null || lacks+=" libgl1-mesa-dri"
    [ -n "$lacks" ] || return 0
    local install="apt-get install -y$lacks"
    if command -v apt-get >/dev/null && [ "$(id -u)" = 0 ]; then
        echo "Installing$lacks"
        { apt-get update && DEBIAN_FRONTEND=noninteractive $install; } >out/install.log 2>&1 && return 0
        tail -5 out/install.log >&2
    fi
    echo "Drawing needs a graphics driver. Install it with: sudo $install" >&2
    exit 1
}
