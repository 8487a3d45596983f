# What ./play, ./test and ./bench share: installing what the machine lacks, building what has changed, a screen without a display.

set -euo pipefail
root=$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

say() { echo "$*" >&2; }

install() {
    local admin=()
    [ "$(id -u)" = 0 ] || admin=(sudo)
    say "Installing $*"
    "${admin[@]}" apt-get update -qq > /dev/null &&
        "${admin[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qq --no-install-recommends "$@" > /dev/null
}

install_what_is_missing() {
    local libraries thing package missing=()
    libraries=$(PATH=$PATH:/sbin ldconfig -p 2> /dev/null || true)
    while read -r thing package; do
        [[ $libraries == *"$thing "* ]] || command -v "$thing" > /dev/null || missing+=("$package")
    done <<END
Xvfb             xvfb
dbus-daemon      dbus-daemon
npm              npm
libGL.so.1       libgl1
libXi.so.6       libxi6
libXcursor.so.1  libxcursor1
libXrandr.so.2   libxrandr2
libXinerama.so.1 libxinerama1
libasound.so.2   libasound2
END
    [ ${#missing[@]} = 0 ] || install "${missing[@]}" || {
        say "Please install these (the names are Debian's): ${missing[*]}"
        exit 1
    }
    [[ $libraries == *"libvlc.so.5 "* ]] || install libvlc5 vlc-plugin-base ||
        say "Films can't be played before these are installed (the names are Debian's): libvlc5 vlc-plugin-base"
    dotnet --list-sdks 2> /dev/null | grep -q '^10\.' || install dotnet-sdk-10.0 2> /dev/null || {
        say "Please install the .NET 10 SDK: https://dotnet.microsoft.com/download"
        exit 1
    }
}

# Builds a project or the solution, unless all files are as they were the last time.
build() {
    local files built="$root/.build/${1##*/}"
    files=$(find "$root"/*/ "$root"/{Directory.*,*.json,*.slnx,.editorconfig} \( -name bin -o -name obj -o -name node_modules \) -prune \
        -o -type f -printf '%p %T@\n' | sort | sha256sum)
    ! grep -qsx "$files" "$built" "$root/.build/Whale.slnx" || return 0
    install_what_is_missing
    say "Building$([ -e "$built" ] || echo ". The first time takes a minute.")"
    dotnet msbuild "$root/$1" -restore -verbosity:quiet -nologo >&2
    mkdir -p "${built%/*}"
    echo "$files" > "$built"
}

# Gives what follows a screen that nobody sees. It ends with this script.
use_virtual_screen() {
    exec 3< <(exec setpriv --pdeathsig TERM Xvfb -displayfd 1 -screen 0 1280x720x24 2> /dev/null)
    read -r -u 3 DISPLAY || {
        say "The virtual screen (Xvfb) doesn't start."
        exit 1
    }
    export DISPLAY=:$DISPLAY
}
