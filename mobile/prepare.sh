#!/usr/bin/env bash
# Makes the content folder build/content: game data, maps, models, pictures, sounds and screens.
# Only what changed since the last run is made again. After --built, "ui/" makes the screens and their pictures alone.
set -euo pipefail
cd "$(dirname "$0")/.."
. mobile/system.sh

need libfontconfig1
[ "${1:-}" = --built ] || dotnet build content -v quiet --nologo
exec dotnet build/bin/OrrinKRAE.Content/release/OrrinKRAE.Content.dll build/content "${@:2}"
