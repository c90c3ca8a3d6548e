# Sourced by prepare.sh: installs missing packages.

offline="Zorva needs to download some packages. Connect this machine to the internet and try again."

# Packages that the game needs, apart from the .NET SDK.
playing=(libgl1 libgl1-mesa-dri libxi6 fonts-quicksand fonts-dejavu-core fonts-droid-fallback)
# LuaJIT may already be installed from libluajit2-5.1-2, which conflicts with this package.
[ -e /usr/lib/x86_64-linux-gnu/libluajit-5.1.so.2 ] || playing+=(libluajit-5.1-2)

# On Linux, the graphics library Raylib-cs only supports x86-64. Don't check HOSTTYPE instead: some shells export another value.
need_pc() { [ "$(uname -m)" = x86_64 ] || stop "Zorva only runs on x86-64 PCs. This machine is $(uname -m)."; }

# Where players can read how to install the SDK.
sdk_help=https://learn.microsoft.com/dotnet/core/install/linux

# Installs the .NET SDK, its dependencies and the given packages, if they are missing.
prepare() {
    find_sdk || { offers_sdk && install_missing dotnet-sdk-10.0 && find_sdk; } ||
        stop "Zorva needs the .NET 10 SDK, which isn't available from apt-get on this system. To install it, see $sdk_help"
    install_missing ca-certificates 'libicu[0-9][0-9]' "$@"
}

# Different versions of .NET may be installed in different folders. Puts the one with the SDK first in PATH.
find_sdk() {
    local program sdks
    while read -r program; do
        sdks=$("$program" --list-sdks 2>/dev/null </dev/null | grep '^10\.') || continue
        # The built programs need DOTNET_ROOT to find the .NET runtime.
        DOTNET_ROOT=${sdks##*[}
        export DOTNET_ROOT=${DOTNET_ROOT%/sdk]}
        PATH=$DOTNET_ROOT:$PATH
        return
    done < <(type -aP dotnet || true; echo ~/.dotnet/dotnet) # .NET's install script uses ~/.dotnet, but doesn't add it to PATH.
    return 1
}

offers_sdk() {
    apt-cache show dotnet-sdk-10.0 >/dev/null 2>&1 && return
    # A newly installed system has no package lists yet.
    may_install || stop "Zorva needs the .NET 10 SDK, but you don't have permission to install packages. Ask an administrator to install it, or install it in your home folder: see $sdk_help"
    fetch_lists && apt-cache show dotnet-sdk-10.0 >/dev/null 2>&1
}

# Installs the given Debian packages, unless they are already installed. A name can be a pattern if only one package matches it.
install_missing() {
    local missing=() package there removed said
    there=$(dpkg-query -W -f='\n${Package} ${db:Status-Status}\n' "$@" 2>/dev/null) || true
    for package in "$@"; do [[ $there == *$'\n'$package" installed"* ]] || missing+=("$package"); done
    [ ${#missing[@]} -eq 0 ] && return
    may_install || stop "Zorva needs some packages, but you don't have permission to install them. Ask an administrator to run: apt-get install ${missing[*]@Q}"
    say "Installing packages: ${missing[*]}"
    fetch_lists
    # The .NET 10 SDK replaces packages such as dotnet-host-8.0, and older SDKs keep working with it. No other package may be removed.
    removed=$(apt_get install -s --no-install-recommends "${missing[@]}" | grep '^Remv' | grep -v '^Remv dotnet-host-') || true
    said=$(apt_get install -y ${removed:+--no-remove} --no-install-recommends "${missing[@]}") || stop "$(tail -n 5 <<<"$said")"$'\n'"Could not install ${missing[*]}."
}

may_install() {
    command -v apt-get >/dev/null || stop "Zorva needs apt-get to install packages, so it only runs on Debian and Ubuntu."
    [ $EUID -eq 0 ] || { sudo -n true || sudo -vp "Zorva needs to install some packages. Password for %p: "; } 2>/dev/null
}

fetch_lists() {
    local said; said=$(apt_get update) || true
    # Some package sources may be unavailable. The machine is only offline if none of them responds.
    grep -qE '^(Hit|Get):' <<<"$said" || ! grep -qE 'resolv|onnect|unreachable' <<<"$said" || stop "$offline"
}

# Runs apt-get and prints its output, in English. Waits while another program is installing packages.
apt_get() {
    local try said status
    for try in {1..300}; do
        status=0
        said=$(apt_get_once "$@") || status=$?
        [[ $status != 0 && $said == *"Could not get lock"* ]] || break
        # The other program is often the automatic update of a newly installed system, which takes some minutes.
        [ "$try" -gt 1 ] || say "Waiting for another program that is installing packages."
        sleep 2
    done
    echo "$said"
    return $status
}

apt_get_once() (
    as_root=(); [ $EUID -eq 0 ] || as_root=(sudo)
    # After Ctrl-C, apt-get stops downloading immediately, but finishes installing packages.
    trap 'say "Stopping once the current packages are installed."; wait $!; exit 1' INT
    # Runs in the background, so that the trap is executed immediately. "trap -" lets apt-get receive Ctrl-C, too.
    (trap - INT; exec "${as_root[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive RES_OPTIONS="timeout:2 attempts:1" apt-get "$@" 2>&1) &
    wait $!
)
