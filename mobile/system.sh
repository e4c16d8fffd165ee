# What the programs need of the system beside the .NET SDK. Sourced by play, test and prepare.sh.

# The way to the server on this machine leads over no proxy.
other=${no_proxy:-${NO_PROXY:-}}
export no_proxy="127.0.0.1,localhost${other:+,$other}"

# need PACKAGE... : installs the Debian packages that are missing, or says which they are.
need() {
  command -v dpkg-query > /dev/null || return 0
  local missing=()
  for package in "$@"; do
    dpkg-query -W -f='${Status}' "$package" 2> /dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return 0

  local run=()
  [ "$(id -u)" -eq 0 ] || run=(sudo -n)
  echo "Installing ${missing[*]} ..."
  if ! { "${run[@]}" apt-get update -qq && DEBIAN_FRONTEND=noninteractive "${run[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}"; } > /dev/null 2>&1; then
    echo "These system packages are missing and could not be installed: ${missing[*]}" >&2
    return 1
  fi
}

need_dotnet() {
  command -v dotnet > /dev/null && return 0
  echo "The .NET 10 SDK is missing: 'dotnet' was not found." >&2
  return 1
}

window_packages=(libgl1 libgl1-mesa-dri libegl1 libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxss1 libxkbcommon0 libfontconfig1)
# English needs none of these: some font always comes with libfontconfig1.
fonts=(fonts-dejavu-core fonts-lohit-deva fonts-noto-cjk fonts-noto-color-emoji fonts-quicksand fonts-tlwg-garuda-ttf)
# On a desktop without X the window needs what others bring along.
[ -n "${DISPLAY:-}" ] || [ -z "${WAYLAND_DISPLAY:-}" ] || window_packages+=(libwayland-client0 libwayland-cursor0 libwayland-egl1 libdecor-0-0)
