# What ./play, ./test and ./bench share: installing what the machine lacks, building what has changed, a screen without a display.
# Who sources it has all that the commands need.

set -euo pipefail
root=$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1
# MSBuild reads both variables. The scripts build, test and measure what families get; Debug builds are left to editors.
export CONFIGURATION=Release
unset PLATFORM

say() { echo "$*" >&2; }

[ "$(uname -sm)" = "Linux x86_64" ] || {
    say "This needs Linux on x64, and here is $(uname -sm)."
    exit 1
}

install() {
    command -v apt-get > /dev/null || return
    [ "$(id -u)" = 0 ] || command -v sudo > /dev/null || return
    say "Installing $*"
    # It fails where one of the computer's sources is gone, and the others may have all that is needed.
    apt_get update || true
    apt_get install --no-install-recommends --no-remove "$@"
}

# Waits for others who install, as a new Ubuntu does in its first minutes.
apt_get() {
    local admin complaint waits=no
    [ "$(id -u)" = 0 ] || admin=sudo
    until complaint=$(${admin-} env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" 2>&1 > /dev/null); do
        [[ $complaint == *"Could not get lock"* ]] || {
            say "$complaint"
            return 1
        }
        [ $waits = yes ] || say "Waiting until another program has installed its packages. $complaint"
        waits=yes
        sleep 3
    done
}

# Quick where nothing is missing, since each command begins with it. The packages have these names in old and new Debians and Ubuntus.
install_what_is_missing() {
    local libraries thing package missing=()
    libraries=$(PATH=$PATH:/sbin ldconfig -p 2> /dev/null || true)
    while read -r thing package; do
        [[ $libraries == *"$thing "* ]] || command -v "$thing" > /dev/null || missing+=("$package")
    done <<END
Xvfb             xvfb
dbus-daemon      dbus
npm              npm
libGL.so.1       libgl1
libXext.so.6     libxext6
libXi.so.6       libxi6
libXcursor.so.1  libxcursor1
libXrandr.so.2   libxrandr2
libasound.so.2   libasound2-dev
END
    [ ${#missing[@]} = 0 ] || install "${missing[@]}" || {
        say "Please install these (the names are Debian's and Ubuntu's): ${missing[*]}"
        exit 1
    }
    dotnet --list-sdks 2> /dev/null | grep -q '^10\.' || install dotnet-sdk-10.0 || {
        say "Please install the .NET 10 SDK: https://dotnet.microsoft.com/download"
        exit 1
    }
}

install_films() {
    [[ $(PATH=$PATH:/sbin ldconfig -p 2> /dev/null) == *"libvlc.so.5 "* ]] || install libvlc5 vlc-plugin-base ||
        say "Films can't be played before these are installed (the names are Debian's): libvlc5 vlc-plugin-base"
}

# Builds a project's program and sets $program to its path. If the program exists and no file has changed since the last time, there
# is nothing to do.
build() {
    local files changed built="$root/.build/${1##*/}"
    program=$root/${1%/*}/bin/Release/net10.0/$(basename "$1" .csproj).dll
    [ -e "$program" ] || rm -f "$built"
    files=$(cd "$root" && find */ Directory.* *.json .editorconfig \( -name bin -o -name obj -o -name node_modules -o -name docs \) -prune \
        -o -type f -printf '%p %T@\n' | sort)
    changed=$(diff "$built" - <<< "$files" 2>&1 | grep '^[<>d]') || true
    [ -n "$changed" ] || return 0
    # Restoring packages and starting several compilers would take longer than compiling a changed game.
    if grep -qvE ' (games|tests)/.*\.cs ' <<< "$changed"; then compile "$1" -restore; else compile "$1" -maxcpucount:1; fi
    mkdir -p "${built%/*}"
    echo "$files" > "$built"
}

# Compiles a project or the solution with everything that it references. Runs in the root folder, because global.json applies only there.
compile() {
    install_films
    say "Building$([ -e "$root/.build" ] || echo ". The first time up to 430 MB are fetched.")"
    (cd "$root" && dotnet msbuild "$@" -verbosity:quiet -nologo >&2)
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

# Gives what follows a sound server that nobody hears, so that the app makes its music. Its files lie in TMPDIR, and it ends by itself
# when nobody has played for a minute.
use_silent_speakers() {
    command -v pulseaudio > /dev/null || install pulseaudio || {
        say "Memory is measured without music before this is installed (the name is Debian's): pulseaudio"
        return 0
    }
    export PULSE_SERVER=unix:$TMPDIR/speakers
    HOME=$TMPDIR XDG_CONFIG_HOME=$TMPDIR XDG_RUNTIME_DIR=$TMPDIR pulseaudio -n --daemonize --use-pid-file=no --exit-idle-time=60 \
        -L module-null-sink -L "module-native-protocol-unix auth-anonymous=1 socket=$TMPDIR/speakers" 2> /dev/null || {
        say "The sound server (pulseaudio) doesn't start."
        exit 1
    }
}

install_what_is_missing
