-- Describes how roles have died.

-- Causes other than attacks, for the player and for others.
local CAUSES = {
  [Game.HurtType.Drowning] = { "You drowned", "%s drowned" },
  [Game.HurtType.Poison] = { "Killed by poison", "%s was killed by poison" },
  [Game.HurtType.FoodAttack] = { "Killed by food", "%s was killed by food" },
}

-- `unread` is a text about a death right before the end of the battle, followed by a comma, or "".
local Deaths = { unread = "" }

--- Returns a text about the last death of a role, such as "Killed by Mira" for the player's role, or "Mira killed Pim" for others.
function Deaths.describe(role)
  local name, cause, killer = role.name, CAUSES[role.model.DeadReason], role.model.DeadAttacker
  if role:IsPlayer() then return cause and cause[1] or killer and "Killed by " .. killer.name or "You died" end
  if cause then return cause[2]:format(name) end
  return killer and ("%s killed %s"):format(killer:IsPlayer() and "You" or killer.name, name) or name .. " died"
end

return Deaths
