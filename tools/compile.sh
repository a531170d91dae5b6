#!/bin/sh
# compile.sh CCACHE COMPILER ARGUMENT...: by way of ccache, so that checkouts share what they have compiled.
# A precompiled header knows its files by all that is in them, comments too: so those count. Where an outdated one
# lies, ccache takes it for what the new one is made of, and gives this checkout one of another's: so it goes first.
for argument; do
    case $argument in *.gch) rm -f "$argument" && export CCACHE_COMMENTS=1 ;; esac
done
exec env CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros "$@"
