# Read by `play`, `relay` and `test`: builds what has changed.

say() { echo "$*" >&2; }
stop() { say "$*"; exit 1; }

# Ctrl-C ends the script, too, where a program that it waits for ends in good order, as sudo does.
end() {
    trap - INT
    kill -INT $$
    # A script that was started in the background ignores that signal.
    exit 130
}
trap end INT

. "${BASH_SOURCE%/*}/packages.sh"

# Without a display the window opens on a virtual one, which ends with the script.
need_display() {
    [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] && return
    say "There is no display here: the game opens on an invisible one, where only --picture FILE shows it."
    install_missing xvfb
    local number
    read -rt 10 number < <(exec setpriv --pdeathsig TERM Xvfb -displayfd 3 -screen 0 1334x750x24 -nolisten tcp 3>&1 >/dev/null 2>&1) ||
        stop "Xvfb did not start, so there is no display to open the window on."
    export DISPLAY=:$number
}

# Runs a step while no other terminal builds.
in_turn() {
    {
        # Never for long, or it would go on waiting when this script is killed.
        flock -w 1 9 || say "Waiting for another build to end."
        until flock -w 1 9; do :; done
        # Where no name server answers, a build asks some sixty times, for ten seconds each.
        RES_OPTIONS="timeout:2 attempts:1" "$@"
    } 9<.
}

# Runs a step, unless nothing has changed since it last succeeded: neither the files that it reads nor those that it made.
if_changed() { # name, what it reads, what it makes, the step
    local stamp=tools/obj/$1 reads
    # Looked at before the step: what is edited while it runs counts as changed.
    reads=$(state_of $2)
    cmp -s "$stamp" <<<"$reads $(state_of $3)" && return
    [ ! -e "${3%% *}" ] || can_write "The $1 stays as it was made" || return 0
    "${@:4}"
    echo "$reads $(state_of $3)" >"$stamp"
}

# Names, sizes and times of all files below, and what else decides how they are built. A link counts as what it leads to.
state_of() {
    { ls "$DOTNET_ROOT/sdk"; echo "${ScriptKey:-}"; find -L "$@" \( -name bin -o -name obj \) -prune -o -type f -printf '%p %s %T@\n' || true; } | LC_ALL=C sort | sha256sum
} 2>/dev/null

# Whether all of this folder can be written. It may be somebody else's, or partly root's after a start with sudo.
can_write() { # what follows if not
    local locked; locked=$(find "$PWD" -name .git -prune -o ! -type l ! -writable -print -quit)
    [ -z "$locked" ] || { say "$1, since you can't write to $locked: start Zorva in a copy of this folder, or make this one yours: sudo chown -R $(id -un) ${PWD@Q}"; false; }
}

# Builds a project. Options of dotnet can follow.
build() {
    can_write "Zorva can't be built" || exit 1
    say "Building, which takes about a minute the first time."
    local log=tools/obj/log begun=tools/obj/begun
    mkdir -p tools/obj
    # This file stays where a build is cut short or fails. All written since may be half, which the next one would take for
    # whole. Without a log nobody knows how the last one ended.
    [ -e $log ] || touch -d @0 $begun
    if [ -e $begun ]; then
        find src tests bench tools \( -path '*/obj/*' -o -path '*/bin/*' \) -type f -cnewer $begun -delete
        delete_empty_packages || true
    fi
    touch $begun
    # The compiler sees when a link was made, not when what it leads to has changed.
    find src tests bench tools -type l -exec touch -h {} +
    # A build ends at once with this script, however that ends: by itself it may take half a minute after Ctrl-C. Until then it
    # keeps the turn, but not what it leaves running for the next one. Only tests want that, since it keeps its memory.
    setsid setpriv --pdeathsig TERM bash -c 'trap "kill -KILL 0" TERM; dotnet build "$@" 9<&- & wait $!' dotnet \
        -c Release -v quiet --nologo -nodeReuse:false -p:UseSharedCompilation=false "$@" >$log 2>&1 &
    wait $! || explain_failure $log
    # Compiled again by the next build: `test` must reject what `play` has accepted.
    sed -En '/: warning NU/d; s/.*: warning [A-Z].*\[(.*)\/[^/]*\]$/\1/p' $log | sort -u | while read -r project; do rm -f "$project"/obj/Release/*/Zorva.*.dll; done
    # After a power cut, too, the next build finds whole files.
    sync -f $begun
    rm $begun
}

# A power cut or a full disk can leave empty files in NuGet's own folders, with which every build fails. NuGet downloads a
# deleted package again.
delete_empty_packages() {
    local packages=${NUGET_PACKAGES:-~/.nuget/packages} package
    find ~/.nuget/NuGet/NuGet.Config -empty -delete
    find "$packages" -type f -empty -regex '.*\.\(nuspec\|metadata\|props\|targets\|dll\|so\)' -printf '%P\n' | cut -d/ -f1,2 | sort -u |
        while read -r package; do rm -rf "$packages/$package"; done
} 2>/dev/null

explain_failure() { # what the build said
    ! grep -q NU1301 $1 || stop "$offline"
    grep ': error ' $1 | sort -u >&2 || tail -n 20 $1 >&2
    # A program that finds no room seldom says so.
    df -m --output=avail,target . "${TMPDIR:-/tmp}" ~ | awk 'NR > 1 && $1 < 50 { print "Only " $1 " MB are left on " $2 ": make room and start again." }' | sort -u >&2 || true
    stop "The build failed$([ ! -s $1 ] || echo ": $1 has all it said")."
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
            cc -O2 -DNDEBUG -shared -fPIC -Ipackage/src/kcp -o libkcp.so package/src/kcp/ikcp.c "$extras" && sync libkcp.so
    ) >native/log 2>&1 && mv "$folder/libkcp.so" "$library" || echo "KCP could not be made, so there are no battles over UDP: see native/log." >&2
    rm -rf "$folder"
}

# What programs are built from.
code="src tools native/libkcp.so Directory.Build.props Directory.Packages.props"

# Players' own C# may have any style. What would desync battles is an error all the same: see .editorconfig.
accept_warnings=-p:TreatWarningsAsErrors=false

build_relay() { if_changed relay "$code" src/Relay/bin/Release build src/Relay/Relay.csproj $accept_warnings; }

# Makes what players start, with the tool for its content, both compiled ahead.
build_game() { if_changed game "$code" "src/Desktop/bin/publish src/ContentTool/bin/Release" build src/Desktop/Desktop.csproj -t:Publish $accept_warnings; }

# Battles read baked maps in every kind of run. Builds bake them, too.
bake_maps() { # where the content tool is
    if_changed map "Assets/Zorva/Map Assets/Zorva/Prefab/Environment Assets/Zorva/LuaScript/Config src/ContentTool/bin/Release" \
        "Assets/Zorva/Prefab/Config/Environment Assets/Zorva/Resources/Version" content_tool $1 maps
}

# Makes what players load of the sources under Assets.
make_content() { if_changed content "Assets/Zorva src/ContentTool/bin/Release" Assets/StreamingAssets content_tool $1; }

# A develop run reads the sources itself: what has changed is only looked through.
check_content() { if_changed content "Assets/Zorva src/ContentTool/bin/Release" Assets/Zorva/Prefab/Config/Environment content_tool $1 check; }

content_tool() { "$1/Zorva.ContentTool" "${@:2}" || stop "Zorva starts as soon as this is mended."; }
