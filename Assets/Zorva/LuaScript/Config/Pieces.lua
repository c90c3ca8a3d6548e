-- Pieces that skills are made of. Each call gives a table of its own.
local Pieces = {}

-- Whom an effect applies to.

--- Members of other teams, and creatures.
function Pieces.enemies() return {{id = 1, meta = "TagFilter", valid = {"enemy"}}} end

--- The role itself, in an action that has a range: the range must reach it.
function Pieces.itself_in_range() return {{id = 1, meta = "TagFilter", valid = {"self"}}} end

--- The role itself, in an action without a range.
function Pieces.itself() return {{id = 1, meta = "TargetFilter", valid = {"self"}}} end

-- Where an action hits.

--- Up to this far, over so many degrees in front of the role (an even number).
function Pieces.fan(range, degrees) return {ranges = {{id = 1, type = 0, range = range, dir = degrees}}} end

--- All around the role.
function Pieces.circle(range) return Pieces.fan(range, 360) end

return Pieces
