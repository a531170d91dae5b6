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
above=
for storey in app screens features stage base; do
    [ -z "$above" ] ||
        found "The framework's $storey/ includes a storey above it:" \
            "$(grep -rnE "#include \"framework/($above)/" src/framework/$storey)"
    above+=${above:+|}$storey
done
# circle FLOOR ROOM: of the folders that the pattern ROOM names, those that need each other.
circle() {
    grep -roE "#include \"$1/$2/" "src/$1" |
        sed -E "s,^src/$1/($2)/.*\"$1/(.*)/$,\1 \2," | sort -u | tsort 2>&1 >/dev/null | sed '2,${/loop/Q}'
}
found "Rooms of the engine include each other in a circle:" "$(circle engine '[a-z]+')"
found "Rooms of the framework include each other in a circle:" "$(circle framework '[a-z]+/[a-z]+')"
found "An activity includes the race:" "$(grep -rnE '#include "racing/' src/activities 2>/dev/null)"
found "A game includes another game:" \
    "$(grep -rnE '#include "activities/[^/"]+/' src/activities/*/ 2>/dev/null |
        grep -vE '^src/activities/([^/]+)/[^:]*:[0-9]+:#include "activities/(\1|common)/')"
found "An include that goes round these rules:" "$(grep -rnE '#include "[^"]*\.\./' src)"
found "A library's header for an outside thing above the engine:" \
    "$(grep -rnE '#include [<"](SDL|GLES|sqlite3|pugixml)' src/framework src/activities src/racing src/main.cpp 2>/dev/null)"
exit $bad
