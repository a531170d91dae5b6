#!/usr/bin/env bash
# What the compiler doesn't see: includes go down only, no kept callback captures by reference.
cd "$(dirname "$0")/.." || exit 2
bad=0
found() {
    [ -z "$2" ] && return
    echo "$1"
    echo "$2"
    bad=1
}

found "A kept callback captures by reference:" \
    "$(grep -rnE '\b(listen|call|then|each|repeated|started|number)\(.*\[&[],]' src)"
found "The engine includes a floor above it:" \
    "$(grep -rnE '#include "(framework|activities|racing)/' src/engine)"
found "The framework includes a floor above it:" \
    "$(grep -rnE '#include "(activities|racing)/' src/framework)"
# descend FLOOR ROOM...: the topmost room first; each knows only those after it.
descend() {
    local floor=$1 room above=
    shift
    for room; do
        [ -z "$above" ] ||
            found "The $floor's $room/ includes a room above it:" \
                "$(grep -rnE "#include \"$floor/($above)/" "src/$floor/$room")"
        above+=${above:+|}$room
    done
}
descend framework app screens features stage base
descend engine effects host services draw clock display sound files picture data life
found "Rooms of the framework include each other in a circle:" \
    "$(grep -roE '#include "framework/[a-z]+/[a-z]+/' src/framework |
        sed -E 's,^src/framework/([a-z]+/[a-z]+)/.*"framework/(.*)/$,\1 \2,' | sort -u |
        tsort 2>&1 >/dev/null | sed '2,${/loop/Q}')"
found "An activity includes the race:" "$(grep -rnE '#include "racing/' src/activities 2>/dev/null)"
found "A game includes another game:" \
    "$(grep -rnE '#include "activities/[^/"]+/' src/activities/*/ 2>/dev/null |
        grep -vE '^src/activities/([^/]+)/[^:]*:[0-9]+:#include "activities/(\1|common)/')"
found "An include that goes round these rules:" "$(grep -rnE '#include "[^"]*\.\./' src)"
found "A library's header for an outside thing above the engine:" \
    "$(grep -rnE '#include [<"](SDL|GLES|sqlite3|pugixml)' src/framework src/activities src/racing src/main.cpp 2>/dev/null)"
exit $bad
