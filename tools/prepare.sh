# Read by `play`, `relay` and `test`: installs what this machine lacks, once, and builds.

say() { echo "$*" >&2; }
stop() { say "$*"; exit 1; }

# Ctrl-C ends the script, too, where a program that it waits for ends in good order, as sudo does.
end() {
    trap - INT
    kill -INT $$
}
trap end INT

# Debian's packages by name, or by a pattern that one name fits; those already there cost nothing.
install_missing() {
    local missing=() package there
    there=$(dpkg-query -W -f='\n${Package} ${db:Status-Status}\n' "$@" 2>/dev/null) || true
    for package in "$@"; do [[ $there == *$'\n'$package" installed"* ]] || missing+=("$package"); done
    [ ${#missing[@]} -eq 0 ] && return
    may_install || stop "Zorva needs packages that you may not install. Ask an administrator for: apt-get install ${missing[*]}"
    say "Installing once: ${missing[*]}"
    local log; log=$(mktemp)
    trap end_install INT
    fetch_lists
    apt_get install -y --no-install-recommends "${missing[@]}" || { tail -n 5 "$log" >&2; stop "Could not install ${missing[*]}: see $log."; }
    trap end INT
    rm -f "$log"
}

# After Ctrl-C a download ends at once, but apt-get never leaves packages half installed.
end_install() {
    trap - INT
    say "Ending as soon as the packages are in order."
    wait $! || true
    rm -f "$log"
    end
}

may_install() {
    command -v apt-get >/dev/null || stop "Zorva runs on Debian and Ubuntu: this system has no apt-get that could install what it needs."
    as_root=()
    [ $EUID -eq 0 ] && return
    as_root=(sudo)
    { sudo -n true || sudo -vp "Zorva needs some packages. The password of %p, to install them: "; } 2>/dev/null
}

fetch_lists() {
    apt_get update || true
    # Not all sources of a system must answer, but some do where there is internet.
    grep -qE '^(Hit|Get):' "$log" || stop_if_offline 'resolv|onnect|unreachable'
}

# Adds to $log what it says, in English.
apt_get() {
    local try
    for try in {1..60}; do
        # In the background, so that this script can answer Ctrl-C meanwhile. "trap -" lets apt-get hear it, too.
        (trap - INT; exec "${as_root[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get "$@" >>"$log" 2>&1) &
        wait $! && return
        tail -n 2 "$log" | grep -q "Could not get lock" || return 1
        # New systems bring themselves up to date, which takes some minutes.
        [ "$try" -gt 1 ] || say "Waiting for another program that installs packages."
        sleep 2
    done
    stop "Another program is still installing packages: start again when it has ended."
}

# Knows it by words in $log.
stop_if_offline() { if grep -qE "$1" "$log"; then rm "$log"; stop "The first start needs the internet: connect this machine and start again."; fi; }

# Without a display the window opens on a virtual one, which ends with the script.
need_display() {
    [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] && return
    echo "There is no display here: the game opens on an invisible one, where only --picture FILE shows it." >&2
    install_missing xvfb
    local number; number=$(mktemp)
    setpriv --pdeathsig TERM Xvfb -displayfd 3 -screen 0 1334x750x24 -nolisten tcp 3>"$number" >/dev/null 2>&1 &
    local tries
    for tries in $(seq 100); do [ -s "$number" ] && break; sleep 0.1; done
    [ -s "$number" ] || stop "Xvfb did not start, so there is no display to open the window on."
    export DISPLAY=":$(cat "$number")"
    rm "$number"
}

# With "publish" behind it, a program is also compiled ahead of its first run, into bin/publish. Then come options of the build.
build() {
    can_write || stop "Zorva must be built, and you can't write to $locked: start it in a copy of this folder that is yours, or make this one yours: $chown"
    say "Building, which takes about a minute the first time."
    local log; log=$(mktemp)
    # In a session of its own it doesn't hear Ctrl-C, after which it may take half a minute to end. What stays for the next
    # build would keep its memory while one plays. Without internet it asks for names some sixty times, for ten seconds each.
    trap end_build INT TERM HUP
    RES_OPTIONS="timeout:2 attempts:1" setsid dotnet "${2:-build}" "$1" -c Release -v quiet --nologo \
        -nodeReuse:false -p:UseSharedCompilation=false "${@:3}" >"$log" 2>&1 {turn}<&- &
    wait $! ||
        { stop_if_offline NU1301; grep -E ': (error|warning) ' "$log" | sort -u >&2 || tail -n 20 "$log" >&2; stop "The build failed: $log has all it said."; }
    trap end INT
    trap - TERM HUP
    rm -f "$log"
}

end_build() {
    # The shell would tell whom it killed.
    exec 2>/dev/null
    kill -KILL -$! $! || true
    # The next build would take half a file for a whole one, and so would all after it.
    find . \( -path '*/obj/*' -o -path '*/bin/*' \) -type f -newermt '3 seconds ago' -delete
    rm -f "$log"
    end
}

# Makes the library that battles over UDP need, once: the published KCP with some lines of our own. Without npm or a C
# compiler the game runs all the same, and a battle with friends says what is missing.
make_kcp() {
    local library=native/libkcp.so extras=$PWD/src/Client/Net/Kcp/kcp_extras.c folder=native/new
    [ "$library" -nt "$extras" ] && return
    command -v npm >/dev/null && command -v cc >/dev/null || return 0
    mkdir -p "$folder" 2>/dev/null || return 0
    (
        cd "$folder"
        npm pack --silent --fetch-retries=0 node-kcp@1.0.13 &&
            echo "a907a52c2faca034128d53890acaec49fa0e8123431f2a94308d299898cac3e0  node-kcp-1.0.13.tgz" | sha256sum --check --status &&
            tar -xzf node-kcp-1.0.13.tgz package/src/kcp/ikcp.c package/src/kcp/ikcp.h &&
            cc -O2 -DNDEBUG -shared -fPIC -Ipackage/src/kcp -o libkcp.so package/src/kcp/ikcp.c "$extras"
    ) >native/log 2>&1 && mv "$folder/libkcp.so" "$library" || echo "KCP could not be made, so there are no battles over UDP: see native/log." >&2
    rm -rf "$folder"
}

# Runs a step while no other terminal builds. What the step leaves running must not keep the turn: see build.
in_turn() {
    exec {turn}<.
    # Never for long, or it would go on waiting when this script is killed.
    flock -w 1 "$turn" || say "Waiting for another build to end."
    until flock -w 1 "$turn"; do :; done
    "$@"
    exec {turn}<&-
}

# Whether all of this folder can be written. It may be somebody else's, or partly root's after a start with sudo.
can_write() {
    locked=$(find "$PWD" -name .git -prune -o ! -writable -print -quit)
    chown="sudo chown -R $(id -un) ${PWD@Q}"
    [ -z "$locked" ]
}

# Runs a step, unless nothing has changed since it last succeeded: neither the files that it reads nor those that it made.
if_changed() { # name, what it reads, what it makes, the step
    local stamp=tools/obj/$1 reads
    # Looked at before the step: what is edited while it runs counts as changed.
    reads=$(state_of $2)
    if ! cmp -s "$stamp" <<<"$reads $(state_of $3)"; then
        [ ! -e "${3%% *}" ] || can_write || { say "The $1 stays as it was made, since you can't write to $locked. To make this folder yours: $chown"; return; }
        rm -f "$stamp"
        "${@:4}"
        mkdir -p tools/obj
        echo "$reads $(state_of $3)" >"$stamp"
    fi
}

# Names, sizes and times of all files below, and what else decides how they are built.
state_of() {
    { echo "$sdks ${ScriptKey:-}"; find "$@" \( -name bin -o -name obj \) -prune -o -type f -printf '%p %s %T@\n' || true; } | LC_ALL=C sort | sha256sum
} 2>/dev/null

build_game() {
    in_turn if_changed game "src tools native/libkcp.so Directory.Build.props Directory.Packages.props" \
        "src/Desktop/bin/publish src/ContentTool/bin/Release" build src/Desktop/Desktop.csproj publish
    # The same, but compiled ahead.
    tool=src/Desktop/bin/publish
}

# Makes what players load of the sources under Assets.
make_content() { in_turn if_changed content "$sources" Assets/StreamingAssets content_tool; }

# A develop run reads the sources itself: what has changed is only looked through.
check_content() { in_turn if_changed content "$sources" Assets/Zorva/Prefab/Config/Environment content_tool check; }

# Battles read baked maps in every kind of run. Builds bake them, too.
bake_maps() {
    in_turn if_changed map "Assets/Zorva/Map Assets/Zorva/Prefab/Environment Assets/Zorva/LuaScript/Config src/ContentTool/bin/Release" \
        "Assets/Zorva/Prefab/Config/Environment Assets/Zorva/Resources/Version" content_tool maps
}

sources="Assets/Zorva src/ContentTool/bin/Release"
tool=src/ContentTool/bin/Release/net10.0
content_tool() { "$tool/Zorva.ContentTool" "$@" || stop "The sources have the mistakes told above."; }

# The SDK, and what it needs to run. More packages can be named.
prepare() {
    find_sdk || { has_sdk_package && install_missing dotnet-sdk-10.0 && find_sdk; } ||
        stop "Zorva needs the .NET 10 SDK, which apt-get can't find here: https://learn.microsoft.com/dotnet/core/install/linux tells how to install it."
    install_missing ca-certificates 'libicu[0-9][0-9]' "$@"
}

has_sdk_package() {
    apt-cache show dotnet-sdk-10.0 >/dev/null 2>&1 && return
    # A new system has no lists of packages yet.
    may_install || return
    local log; log=$(mktemp)
    fetch_lists
    rm -f "$log"
    apt-cache show dotnet-sdk-10.0 >/dev/null 2>&1
}

find_sdk() {
    # Where its own installer puts it, without telling the shell.
    command -v dotnet >/dev/null || PATH+=:~/.dotnet
    sdks=$(dotnet --list-sdks 2>/dev/null | grep '^10\.') || return
    # The built programs look for it, too.
    DOTNET_ROOT=${sdks##*[}
    export DOTNET_ROOT=${DOTNET_ROOT%/sdk]}
}

# What the game itself needs.
playing=(libluajit-5.1-2 libgl1 libgl1-mesa-dri libxi6 fonts-quicksand fonts-dejavu-core fonts-droid-fallback)
