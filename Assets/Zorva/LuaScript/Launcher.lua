-- The first script.
require "Config.Tables"

-- The client calls these seven functions from here on.

function gameInit(stepsPerSecond) end

function gamePause() end

function gameFocus() end

function gameRelease() end

function gameUpdate(delta) end

function gameLateUpdate(delta) end

function gameFixedUpdate(step) end
