-- The files of this folder that contain the game's config tables. List your own files in Mods.lua, which updates never change.
--
-- Lengths are in hundredths of a unit, and speeds in hundredths of a unit per logic frame. Times are in logic frames (15 per second).
-- IDs must be unique within their table. The parts of a skill don't need IDs.
require "Config.Merge" {
  "Modes.Stars", "Modes.LastOne",
  "Roles.Blade", "Roles.Archer", "Roles.Mage", "Roles.Slime",
  "EveryRole", "Items", "Aiming", "Effects",
}
require "Config.Mods"
