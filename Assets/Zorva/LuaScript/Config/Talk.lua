-- What roles say in certain situations.
local say = Game.TalkMeta.Insert

say("swim", "I can't swim for long!")
say("noSwim", "Help, I can't swim!")
say("collectStarFull", "My star is full. Off to the base!")
