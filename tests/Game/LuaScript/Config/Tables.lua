require "Config.Merge" {
  "Modes.Stars", "Modes.LastOne",
  "Roles.Blade", "Roles.Archer", "Roles.Mage", "Roles.Slime",
  "EveryRole", "Items", "Aiming", "Effects",
}
require "Config.Mods"
