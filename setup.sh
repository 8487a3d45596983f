# Shared by ./play, ./test and ./bench: installs missing packages, builds what has changed, and starts a virtual display.
# Sourcing this file installs everything that the commands need.

set -euo pipefail
root=$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1
# MSBuild reads both variables. The scripts build, test and measure what families get; Debug builds are left to editors.
export CONFIGURATION=Release
unset PLATFORM
# Keeps NuGet's locks in their default folder, because ./test changes TMPDIR. Two first builds need common locks, or they damage packages.
export NUGET_SCRATCH=${TMPDIR:-/tmp}/NuGetScratch$(id -un)

say() { echo "$*" >&2; }

[ "$(uname -sm)" = "Linux x86_64" ] || {
    say "This needs Linux on x64, but this computer runs $(uname -sm)."
    exit 1
}

install() {
    command -v apt-get > /dev/null || return
    [ "$(id -u)" = 0 ] || command -v sudo > /dev/null || return
    say "Installing $*"
    # Ignores errors, because one unreachable source fails the update, and the others may have every package.
    apt_get update || true
    apt_get install --no-install-recommends --no-remove "$@"
}

# Runs apt-get, and waits while another program installs packages, as a new Ubuntu does in its first minutes.
apt_get() {
    local admin complaint waits=no
    [ "$(id -u)" = 0 ] || admin=sudo
    until complaint=$(${admin-} env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" 2>&1 > /dev/null); do
        [[ $complaint == *"Could not get lock"* ]] || {
            say "$complaint"
            return 1
        }
        [ $waits = yes ] || say "Waiting until another program has finished installing packages. $complaint"
        waits=yes
        sleep 3
    done
}

# Has to be fast if nothing is missing, because each command runs it first. Each line below is a library or program and its package,
# whose name is the same in old and new versions of Debian and Ubuntu.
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
        say "Please install these packages (names as in Debian and Ubuntu): ${missing[*]}"
        exit 1
    }
    dotnet --list-sdks 2> /dev/null | grep -q '^10\.' || install dotnet-sdk-10.0 || {
        say "Please install the .NET 10 SDK: https://dotnet.microsoft.com/download"
        exit 1
    }
}

install_films() {
    [[ $(PATH=$PATH:/sbin ldconfig -p 2> /dev/null) == *"libvlc.so.5 "* ]] || install libvlc5 vlc-plugin-base ||
        say "To play films, install these packages (names as in Debian and Ubuntu): libvlc5 vlc-plugin-base"
}

# Sets $program to the path of a project's program, and builds it if any file has changed since the last build.
build() {
    local files changed built="$root/.build/${1##*/}"
    program=$root/${1%/*}/bin/Release/net10.0/$(basename "$1" .csproj).dll
    [ -e "$program" ] || rm -f "$built"
    # If two files with the same time (%T@) have changed places, only their inodes (%i) tell.
    files=$(cd "$root" && find */ Directory.* *.json .editorconfig \( -name bin -o -name obj -o -name node_modules -o -name docs \) -prune \
        -o -type f -printf '%p %T@ %i\n' | sort)
    changed=$(diff "$built" - <<< "$files" 2>&1 | grep '^[<>d]') || true
    [ -n "$changed" ] || return 0
    # If only games or tests have changed, compiles them without restoring packages and with one compiler process, which is faster.
    if grep -qvE ' (games|tests)/.*\.cs ' <<< "$changed"; then compile "$1" -restore; else compile "$1" -maxcpucount:1; fi
    mkdir -p "${built%/*}"
    echo "$files" > "$built"
}

# Compiles a project or the solution with everything that it references. Runs in the root folder, because global.json applies only there.
compile() {
    install_films
    say "Building$([ -e "$root/.build" ] || echo ". The first build downloads up to 430 MB.")"
    (cd "$root" && dotnet msbuild "$@" -verbosity:quiet -nologo >&2)
}

# Starts a virtual display for the commands that follow. It ends with this script. Without -noreset, it would restart whenever no window is
# open, and refuse a window that opens meanwhile.
use_virtual_screen() {
    exec 3< <(exec setpriv --pdeathsig TERM Xvfb -displayfd 1 -noreset -screen 0 1280x720x24 2> /dev/null)
    read -r -u 3 DISPLAY || {
        say "The virtual display (Xvfb) doesn't start. \"Xvfb :99\" shows why."
        exit 1
    }
    export DISPLAY=:$DISPLAY
}

# Starts a silent sound server for the commands that follow, so that the app plays its music. Its files are in TMPDIR. It ends after a
# minute without sound.
use_silent_speakers() {
    command -v pulseaudio > /dev/null || install pulseaudio || {
        say "Memory is measured without music. To include it, install this package (name as in Debian and Ubuntu): pulseaudio"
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
