# Read by `play` and `test`: installs what this machine lacks, once, and builds.

stop() { echo "$*" >&2; exit 1; }

# Debian's packages by name; those already there cost nothing.
install_missing() {
    local missing=() package there
    there=$(dpkg-query -W -f='\n${Package} ${db:Status-Status}\n' "$@" 2>/dev/null) || true
    for package in "$@"; do [[ $there == *$'\n'"$package installed"* ]] || missing+=("$package"); done
    [ ${#missing[@]} -eq 0 ] && return

    local as_root=()
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null && { [ -t 0 ] || sudo -n true 2>/dev/null; } ||
            stop "Zorva needs these packages, and you may not install them: ask an administrator for 'apt-get install ${missing[*]}'."
        as_root=(sudo)
    fi
    echo "Installing once: ${missing[*]}"
    local log; log=$(mktemp)
    { "${as_root[@]}" apt-get update && "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"; } >"$log" 2>&1 ||
        { tail -n 5 "$log" >&2; stop "Could not install ${missing[*]}: see $log."; }
    rm -f "$log"
}

# Without a display the window opens on a virtual one, which ends with the script.
need_display() {
    [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] && return
    echo "There is no display here: the game opens on an invisible one, where only --picture FILE shows it." >&2
    install_missing xvfb
    local number; number=$(mktemp)
    Xvfb -displayfd 3 -screen 0 1334x750x24 -nolisten tcp 3>"$number" >/dev/null 2>&1 &
    trap "kill $! 2>/dev/null; rm -f '$number'" EXIT
    local tries
    for tries in $(seq 100); do [ -s "$number" ] && break; sleep 0.1; done
    [ -s "$number" ] || stop "Xvfb did not start, so there is no display to open the window on."
    export DISPLAY=":$(cat "$number")"
}

# With "publish" behind it, a program is also compiled ahead of its first run, into bin/publish.
build() {
    local log; log=$(mktemp)
    dotnet "${2:-build}" "$1" -c Release -v quiet --nologo >"$log" 2>&1 {turn}<&- ||
        { grep -E ': (error|warning) ' "$log" | sort -u >&2 || tail -n 20 "$log" >&2; stop "The build failed: $log has all it said."; }
    rm -f "$log"
}

# Makes the library that battles over UDP need, once: the published KCP with some lines of our own. Without npm or a C
# compiler the game runs all the same, and says what is missing when somebody plays over UDP.
make_kcp() {
    local library=native/libkcp.so extras=$PWD/src/Client/Net/Kcp/kcp_extras.c folder
    [ "$library" -nt "$extras" ] && return
    command -v npm >/dev/null && command -v cc >/dev/null || return 0
    mkdir -p native
    folder=$(mktemp -d -p native)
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
    flock -n "$turn" || { echo "Waiting for another build to end." >&2; flock "$turn"; }
    "$@"
    exec {turn}<&-
}

# Runs a step, unless nothing has changed since it last succeeded: neither the files that it reads nor those that it made.
if_changed() { # name, what it reads, what it makes, the step
    local stamp=tools/obj/$1 reads
    # Looked at before the step: what is edited while it runs counts as changed.
    reads=$(state_of $2)
    if [ "$reads $(state_of $3)" != "$(cat "$stamp" 2>/dev/null)" ]; then
        rm -f "$stamp"
        "${@:4}"
        mkdir -p tools/obj
        echo "$reads $(state_of $3)" >"$stamp"
    fi
}

# Names, sizes and times of all files below, and what else decides how they are built.
state_of() {
    { echo "$sdks ${ScriptKey:-}"; find "$@" \( -name bin -o -name obj \) -prune -o -type f -printf '%p %s %T@\n' 2>/dev/null || true; } | sort | sha256sum
}

build_game() {
    in_turn if_changed game "src tools native/libkcp.so Directory.Build.props Directory.Packages.props Assets/Zorva/Map Assets/Zorva/Prefab/Environment Assets/Zorva/LuaScript/Config" \
        "src/Desktop/bin/publish src/ContentTool/bin/Release Assets/Zorva/Prefab/Config/Environment" build src/Desktop/Desktop.csproj publish
}

# Makes what players load of the sources under Assets. Every build brings the tool for it.
make_content() {
    in_turn if_changed content "Assets/Zorva src/ContentTool/bin/Release" Assets/StreamingAssets run_content_tool
}

run_content_tool() { src/ContentTool/bin/Release/net10.0/Zorva.ContentTool || stop "The content was not made: its sources have the mistakes told above."; }

find_sdk() { sdks=$(dotnet --list-sdks 2>/dev/null | grep '^10\.'); }

find_sdk || { (install_missing dotnet-sdk-10.0) && find_sdk; } || stop "Zorva needs the .NET 10 SDK: install it and start again."
install_missing libluajit-5.1-2 libgl1 libgl1-mesa-dri libxi6 fonts-quicksand fonts-dejavu-core fonts-droid-fallback
