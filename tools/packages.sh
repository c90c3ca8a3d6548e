# Read by prepare.sh: installs what this machine lacks, once.

offline="The first start needs the internet: connect this machine and start again."

# What the game needs to run, beside the SDK.
playing=(libgl1 libgl1-mesa-dri libxi6 fonts-quicksand fonts-dejavu-core fonts-droid-fallback)
# LuaJIT comes in two packages that can't be installed together: either will do.
[ -e /usr/lib/x86_64-linux-gnu/libluajit-5.1.so.2 ] || playing+=(libluajit-5.1-2)

# Raylib-cs has its Linux library for no other machines.
need_pc() { [ "$HOSTTYPE" = x86_64 ] || stop "Zorva needs a PC (x86-64), and this machine is $HOSTTYPE."; }

# Makes sure of the SDK and what it needs to run. More packages can be named.
prepare() {
    find_sdk || { offers_sdk && install_missing dotnet-sdk-10.0 && find_sdk; } ||
        stop "Zorva needs the .NET 10 SDK, which apt-get can't find here: https://learn.microsoft.com/dotnet/core/install/linux tells how to install it."
    install_missing ca-certificates 'libicu[0-9][0-9]' "$@"
}

find_sdk() {
    # Where its own installer puts it, without telling the shell.
    command -v dotnet >/dev/null || PATH+=:~/.dotnet
    local sdks; sdks=$(dotnet --list-sdks 2>/dev/null | grep '^10\.') || return
    # The built programs look for it, too.
    DOTNET_ROOT=${sdks##*[}
    export DOTNET_ROOT=${DOTNET_ROOT%/sdk]}
}

offers_sdk() {
    apt-cache show dotnet-sdk-10.0 >/dev/null 2>&1 && return
    # A new system has no lists of packages yet.
    may_install && fetch_lists && apt-cache show dotnet-sdk-10.0 >/dev/null 2>&1
}

# Debian's packages by name, or by a pattern that one name fits; those already there cost nothing.
install_missing() {
    local missing=() package there said
    there=$(dpkg-query -W -f='\n${Package} ${db:Status-Status}\n' "$@" 2>/dev/null) || true
    for package in "$@"; do [[ $there == *$'\n'$package" installed"* ]] || missing+=("$package"); done
    [ ${#missing[@]} -eq 0 ] && return
    may_install || stop "Zorva needs packages that you may not install. Ask an administrator for: apt-get install ${missing[*]@Q}"
    say "Installing once: ${missing[*]}"
    fetch_lists
    said=$(apt_get install -y --no-remove --no-install-recommends "${missing[@]}") || stop "$(tail -n 5 <<<"$said")"$'\n'"Could not install ${missing[*]}."
}

may_install() {
    command -v apt-get >/dev/null || stop "Zorva runs on Debian and Ubuntu: this system has no apt-get that could install what it needs."
    [ $EUID -eq 0 ] || { sudo -n true || sudo -vp "Zorva needs some packages. The password of %p, to install them: "; } 2>/dev/null
}

fetch_lists() {
    local said; said=$(apt_get update) || true
    # Not all sources of a system must answer, but some do where there is internet.
    grep -qE '^(Hit|Get):' <<<"$said" || ! grep -qE 'resolv|onnect|unreachable' <<<"$said" || stop "$offline"
}

# Prints what apt-get says, in English.
apt_get() {
    local try said status
    for try in {1..60}; do
        status=0
        said=$(apt_get_once "$@") || status=$?
        [[ $status != 0 && $said == *"Could not get lock"* ]] || break
        # New systems bring themselves up to date, which takes some minutes.
        [ "$try" -gt 1 ] || say "Waiting for another program that installs packages."
        sleep 2
    done
    echo "$said"
    return $status
}

apt_get_once() (
    as_root=(); [ $EUID -eq 0 ] || as_root=(sudo)
    # After Ctrl-C a download ends at once, but apt-get never leaves packages half installed.
    trap 'say "Ending as soon as the packages are in order."; wait $!; exit 1' INT
    # In the background, so that Ctrl-C is answered meanwhile. "trap -" lets apt-get hear it, too.
    (trap - INT; exec "${as_root[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive RES_OPTIONS="timeout:2 attempts:1" apt-get "$@" 2>&1) &
    wait $!
)
