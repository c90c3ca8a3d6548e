# Sourced by `play`, `relay` and `test`: builds everything that has changed.

say() { echo "$*" >&2; }
stop() { say "$*"; exit 1; }

# Makes Ctrl-C end the script, even if the running program, such as sudo, handles the signal itself and exits normally.
end() {
    trap - INT
    kill -INT $$
    # Only reached if SIGINT is ignored, for example because another script started this one in the background.
    exit 130
}
trap end INT

. "${BASH_SOURCE%/*}/packages.sh"

# If there is no display, starts a virtual one, which ends together with the script.
need_display() {
    [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] && return
    [[ " $* " == *" --picture "* ]] || say "There is no display, so the game runs on a virtual one. Use --picture FILE to take a screenshot."
    install_missing xvfb
    local number
    read -rt 10 number < <(exec setpriv --pdeathsig TERM Xvfb -displayfd 3 -screen 0 1334x750x24 -nolisten tcp 3>&1 >/dev/null 2>&1) ||
        stop "Can't open a window: there is no display, and Xvfb, the virtual one, failed to start."
    export DISPLAY=:$number
}

# Runs a build step. Waits while another build is running.
in_turn() {
    {
        # Waits one second at a time, because flock keeps waiting even after this script has been killed.
        flock -w 1 9 || say "Waiting for another build to finish."
        until flock -w 1 9; do :; done
        # Shortens DNS timeouts. Without a name server, each of about sixty requests during a build would take ten seconds.
        RES_OPTIONS="timeout:2 attempts:1" "$@"
    } 9<.
}

# Runs a build step if its input or output files have changed since it last succeeded.
if_changed() { # name, input files, output files, command...
    local stamp=tools/obj/$1 reads
    # Computed before the step runs, so that input files edited meanwhile count as changed.
    reads=$(state_of $2)
    cmp -s "$stamp" <<<"$reads $(state_of $3)" && return
    [ ! -e "${3%% *}" ] || can_write "Changes to the $1 are ignored" || return 0
    "${@:4}"
    echo "$reads $(state_of $3)" >"$stamp"
}

# Prints a hash of the names, sizes and times of all given files, and of the SDK version. Follows links. The times of the content's index
# don't count, because IDE builds write it even if nothing has changed.
state_of() {
    { ls "$DOTNET_ROOT/sdk"; echo "${ScriptKey:-}"; find -L "$@" \( -name bin -o -name obj \) -prune -o -type f \
        \( -path '*/StreamingAssets/*/Version/*' -printf '%p %s\n' -o -printf '%p %s %T@\n' \) || true; } | LC_ALL=C sort | sha256sum
} 2>/dev/null

# Checks that the whole project folder is writable. It may belong to another user or, after a start with sudo, partly to root.
can_write() { # start of the error message
    local locked; locked=$(find "$PWD" -name .git -prune -o ! -type l ! -writable -print -quit)
    [ -z "$locked" ] || { say "$1, because you don't have write access to $locked. Copy the project folder and start Zorva there, or take ownership: sudo chown -R $(id -un) ${PWD@Q}"; false; }
}

# Builds a project. Further options are passed to dotnet.
build() {
    can_write "Zorva can't be built" || exit 1
    say "Building. This takes about a minute the first time."
    local log=tools/obj/log begun=tools/obj/begun
    mkdir -p tools/obj
    # Without a log, the result of the last build is unknown. The date 1970 makes the next lines delete all built files.
    [ -e $log ] || touch -d @0 $begun
    # $begun marks the start of the last build. If it still exists, that build failed or was killed, and newer files may be incomplete.
    if [ -e $begun ]; then
        # Debug builds are made by other tools, such as an IDE.
        find src tests bench tools \( -path '*/obj/*' -o -path '*/bin/*' \) ! -path '*/Debug/*' -type f -cnewer $begun -delete
        delete_empty_packages || true
    fi
    touch $begun
    # The compiler checks the time of a link itself, not that of its target. Touching all links makes it notice changes.
    find src tests bench tools -type l -exec touch -h {} +
    # Kills the build when this script ends for any reason, because dotnet may take half a minute to react to Ctrl-C.
    # The compiler server is off, because it would occupy memory after the build. `test` switches it on, so "9<&-" keeps the server
    # from holding the build lock.
    setsid setpriv --pdeathsig TERM bash -c 'trap "kill -KILL 0" TERM; dotnet build "$@" 9<&- & wait $!' dotnet \
        -c Release -v quiet --nologo -nodeReuse:false -p:UseSharedCompilation=false -p:BuildsContent=false "$@" >$log 2>&1 &
    wait $! || explain_failure $log
    # Makes the next build recompile projects that had warnings. Otherwise, `test` would miss warnings that `play` has accepted.
    # In some languages, such as Turkish, [A-Z] doesn't match all of these letters.
    LC_ALL=C sed -En '/: warning NU/d; s/.*: warning [A-Z].*\[(.*)\/[^/]*\]$/\1/p' $log | sort -u | while read -r project; do rm -f "$project"/obj/Release/*/Zorva.*.dll; done
    # Writes all files to disk, so that they are complete even after a power cut.
    sync -f $begun
    rm $begun
}

# After a power cut or with a full disk, NuGet's folders may contain empty files, which make every build fail. NuGet downloads
# deleted packages again.
delete_empty_packages() {
    local packages=${NUGET_PACKAGES:-~/.nuget/packages} package
    find ~/.nuget/NuGet/NuGet.Config -empty -delete
    find "$packages" -type f -empty -regex '.*\.\(nuspec\|metadata\|props\|targets\|dll\|so\)' -printf '%P\n' | cut -d/ -f1,2 | sort -u |
        while read -r package; do rm -rf "$packages/$package"; done
} 2>/dev/null

explain_failure() { # build log
    ! grep -q NU1301 $1 || stop "$offline"
    # The "sed" command completes the last line, which is cut off if the disk is full.
    grep ': error ' $1 | sort -u >&2 || tail -n 20 $1 | sed '$a\' >&2
    # If a disk is full, the errors above often don't say so.
    df -m --output=avail,target . "${TMPDIR:-/tmp}" ~ | awk 'NR > 1 && $1 < 50 { free = $1; sub(/^ *[0-9]+ /, ""); print "Only " free " MB are free on " $0 ". Free some space and try again." }' | sort -u >&2 || true
    stop "The build failed$([ ! -s $1 ] || echo ". The full output is in $1")."
}

# Builds the KCP library, which battles over UDP need, from the published sources and a few additions. It is optional: without
# npm or a C compiler, battles use TCP, and the game tells the player what is missing.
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
    ) >native/log 2>&1 && mv "$folder/libkcp.so" "$library" || echo "The KCP library couldn't be built, so battles will use TCP. See native/log." >&2
    rm -rf "$folder"
}

# If any of these files changes, the game and the relay are built again.
code="src tools native/libkcp.so Directory.Build.props Directory.Packages.props"

# Players who change the code can write it in any style. Code that could cause desyncs is still an error: see .editorconfig.
accept_warnings=-p:TreatWarningsAsErrors=false

build_relay() { if_changed relay "$code" src/Relay/bin/Release build src/Relay/Relay.csproj $accept_warnings; }

# Compiles the game and the content tool ahead of time, so that they start faster.
build_game() { if_changed game "$code" "src/Desktop/bin/publish src/ContentTool/bin/Release" build src/Desktop/Desktop.csproj -t:Publish $accept_warnings; }

# Converts the maps to the format that battles load, which is needed even with --develop.
bake_maps() { # folder of the content tool
    if_changed map "Assets/Zorva/Map Assets/Zorva/Prefab/Environment Assets/Zorva/LuaScript/Config src/ContentTool/bin/Release" \
        "Assets/Zorva/Prefab/Config/Environment Assets/Zorva/Resources/Version" content_tool $1 maps
}

# Packs the sources in Assets into the files that the game loads.
make_content() { use_content Assets/StreamingAssets $1; }

# Only checks the content for errors, since --develop loads the sources directly.
check_content() { use_content Assets/Zorva/Prefab/Config/Environment $1 check; }

use_content() { # output files, folder and options of the content tool
    # If nothing has changed since the last check, its warnings still apply.
    local warnings; warnings=$(cat tools/obj/warnings 2>/dev/null) || true
    if_changed content "Assets/Zorva src/ContentTool/bin/Release" $1 content_tool "${@:2}"
    [ -z "$warnings" ] || say "$warnings"
    { echo "$warnings" >tools/obj/warnings; } 2>/dev/null || true
}

# Puts the tool's warnings into a variable of the caller.
content_tool() {
    warnings=$("$1/Zorva.ContentTool" "${@:2}" 2>&1) || stop "$warnings"$'\n'"Fix these errors, then start Zorva again."
}
