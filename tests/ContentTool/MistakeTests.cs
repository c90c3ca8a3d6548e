using System;
using System.IO;
using System.Linq;
using System.Text;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Mistakes in a copy of the game's own content. Builds and "./play --develop" look for them in the same way.</summary>
public sealed class MistakeTests(MistakeTests.Copy content) : IClassFixture<MistakeTests.Copy>
{
    /// <summary>
    /// A row is a file below Assets/Zorva, words that stand in it (none: it is a new file), what somebody writes in their
    /// place, and what he is told: the place, # for the line of the mistake or @ for that where its row of a table begins, then what is wrong and what to do.
    /// </summary>
    [Theory]
    // Maps.
    [InlineData("Map/Map1.map", "  crate 18.2 17.2", "   crate 18.2 17.2", "Map/Map1.map:#: stands deeper than \"dive\" above it, which takes nothing: begin it as far left")]
    [InlineData("Map/Map1.map", "  crate 18.2 17.2", "crate 18.2 17.2", "Map/Map1.map:#: crate: stands farther left than the lines around it: begin it as far right")]
    [InlineData("Map/Map1.map", "crate 18.2 17.2", "crate 18.2, 17.2", "Map/Map1.map:#: \"18.2,\" is no number: write 18.2")]
    [InlineData("Map/Map1.map", "crate 18.2 17.2", "crate 18.2,17.2", "Map/Map1.map:#: \"18.2,17.2\" is no number: write 18.2 17.2")]
    [InlineData("Map/Map1.map", "  crate 18.2 17.2", "  crat 18.2 17.2", "Map/Map1.map:#: crat: no such thing can stand on a map: did you mean \"crate\"?")]
    [InlineData("Map/Map1.map", "\nboth\n", "\nboht\n", "Map/Map1.map:5: boht: no such thing can stand on a map: did you mean \"both\"?")]
    [InlineData("Map/Map1.map", "block 20 5 size 6 1", "block 20 5 siez 6 1", "Map/Map1.map:#: block: \"siez\" means nothing here: did you mean \"size\"?")]
    [InlineData("Map/Map1.map", "block 20 5 size 6 1", "block 20 5 size 6,5 1", "Map/Map1.map:#: \"6,5\" is no number: write 6.5")]
    [InlineData("Map/Map1.map", "block Pillar", "block Piller", "Map/Map1.map:#: block: there is no template Prefab/Environment/Piller.prefab: did you mean \"Prefab/Environment/Pillar.prefab\"?")]
    [InlineData("Map/Map1.map", "item Berry", "item Bery", "Map/Map1.map:#: item: the tables have no item named \"Bery\": did you mean \"Berry\"?")]
    [InlineData("Map/Map1.map", "    victory 20 13 radius 3 team 0\n", "", "Map/Map1.map:2: size: the match \"star_3v3\" is about stars, and no team has a \"victory\" to bring them to")]
    [InlineData("Map/Map1.map", "radius 3 team 0", "radius 3", "Map/Map1.map:#: victory: needs the team that brings its stars here: team 0")]
    [InlineData("Map/Map1.map", "victory 20 13 radius 3", "victory 20 17.4 radius 3", "Map/Map1.map:#: victory: overlaps the one of the other team, the victory at 20 22.6: make them smaller, or place them farther apart")]
    [InlineData("Map/Map1.map", "  poison\n", "", "Map/Map1.map:2: size: the match \"last_one\" looks for the last one standing, and there is no \"poison\" that drives the roles together")]
    [InlineData("Map/Map1.map", "grass 6 15 to 9 18", "grass 6 15 to 9 20", "Map/Map1.map:#: grass: needs 0.4 of free ground around it, where whoever touches a bridge is seen; the bridge at 4.5 21 is in the way")]
    [InlineData("Map/Map1.map", "bridge 4.5 21", "bridge 4 21", "Map/Map1.map:#: bridge: its sides must lie on whole units, as the water beside it does: move it by 0.5")]
    [InlineData("Map/Map1.map", "    spawn 5 12\n", "    spawn 5 12\n    block 5 10.5 size 5 1\n    block 5 13.5 size 5 1\n    block 2.9 12 size 1 2\n    block 7.1 12 size 1 2\n", "Map/Map1.map:#: spawn: is walled in: leave a way to the others, if only through crates, a climb or a hole")]

    // Templates.
    [InlineData("Prefab/Environment/Crate.prefab", "MeshRenderer", "MeshRendrer", "Prefab/Environment/Crate.prefab:#: there is no component named \"MeshRendrer\": did you mean \"MeshRenderer\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "Static yes", "Statc yes", "Prefab/Environment/Crate.prefab:#: MeshRenderer has no field named \"Statc\": did you mean \"Static\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "box 1 0,9 1", "Prefab/Environment/Crate.prefab:#: \"0,9\" is no number: write 0.9")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "bix 1 0.9 1", "Prefab/Environment/Crate.prefab:#: there is no shape named \"bix\": did you mean \"box\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1 colour crate\n", "box 1 0.9 1 colour carte\n", "Prefab/Environment/Crate.prefab:#: there is no colour named \"carte\": did you mean \"crate\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "Solid.mat", "Sollid.mat", "Prefab/Environment/Crate.prefab:#: there is no Material named \"Art/Material/Sollid.mat\": did you mean \"Art/Material/Solid.mat\"?")]
    [InlineData("Prefab/Character/Slime.prefab", "Art/Animation/Slime.controller", "Art/Animation/Slmie.controller", "Prefab/Character/Slime.prefab:#: there is no AnimatorController named \"Art/Animation/Slmie.controller\": did you mean \"Art/Animation/Slime.controller\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "  Mesh\n", "    Mesh\n", "Prefab/Environment/Crate.prefab:#: stands deeper than \"Static\" above it, which takes nothing: begin it as far left")]
    [InlineData("Prefab/Poster.prefab", "", "at 0,5 1 1", "Prefab/Poster.prefab:1: \"0,5\" is no number: write 0.5")]
    [InlineData("Art/Animation/Role/Idle.clip", "node Body", "node Boddy", "Art/Animation/Role/Idle.clip:#: node: nothing that plays this clip has a part named \"Boddy\": did you mean \"Body\"?")]
    [InlineData("Prefab/Character/Mage.prefab", "    object Head\n", "  object Head\n", "Prefab/Character/Mage.prefab:#: object: stands farther left than the lines around it: begin it as far right")]
    [InlineData("Prefab/Character/Slime.prefab", "SkinnedMeshRenderer", "MeshRenderer", "Prefab/Character/Slime.prefab:#: MeshRenderer: a role needs a SkinnedMeshRenderer, or this part isn't seen through in grass and doesn't flash")]
    [InlineData("Prefab/Character/Slime.prefab", "Art/Character/Slime/Materials/Slime.mat", "Art/Material/Solid.mat", "Prefab/Character/Slime.prefab:#: SharedMaterials: a role needs one of its own, Art/Character/Slime/Materials/Slime.mat, or this part isn't seen through in grass and doesn't flash")]

    [InlineData("Prefab/Character/Slime.prefab", "object Effect_001", "object Effect_01", "Prefab/Character/Slime.prefab: a role needs an object \"Effect_001\", above which its name and bars hang")]
    [InlineData("Prefab/Gfx/Character/Mage_Cast.prefab", "    Rate 50\n", "", "Prefab/Gfx/Character/Mage_Cast.prefab:13: ParticleSystem: gives no particle without Burst or Rate")]
    [InlineData("Prefab/Environment/Bare.prefab", "", "MeshRenderer", "Prefab/Environment/Bare.prefab:1: MeshRenderer: shows nothing without a Mesh")]
    [InlineData("Prefab/Environment/Spawn.prefab", "# Where a role begins.", "active no", "Prefab/Environment/Spawn.prefab: needs a MeshRenderer with a Mesh: a map asks how large it is")]
    [InlineData("Prefab/UI/RoleUI.prefab", "SpriteName Trail", "SpriteName Tral", "Prefab/UI/RoleUI.prefab:#: SpriteName: the atlas has no picture \"Tral\": did you mean \"Trail\"?")]
    [InlineData("Art/UI/Common.atlas", "picture Plain", "picture Button", "Art/UI/Common.atlas:#: the atlas has another picture named \"Button\": rename one of them")]
    [InlineData("Resources/Audio/Button.mp3", "", "ID3", "Resources/Audio/Button.sound: is hidden by Assets/Zorva/Resources/Audio/Button.mp3, which has the same name: rename one of them")]
    [InlineData("Shader/UnlitTransparent.shader", "#pragma blend alpha", "#pragma blend alfa", "Shader/UnlitTransparent.shader:#: pragma: \"blend alfa\" means nothing here: did you mean \"blend alpha\"?")]
    [InlineData("Shader/UnlitTransparent.shader", "#pragma blend alpha", "#pragma queue 3O10", "Shader/UnlitTransparent.shader:#: queue must be a whole number, not \"3O10\"")]
    [InlineData("Shader/Water.shader", "_LightColor = vec4(1);", "_LightColor = vec4(1)", "Art/Material/Environment/Water.mat:2: Assets/Zorva/Shader/Water.shader says \"uniform vec4 _LightColor = vec4(1)\": a property is a float, int, vec4 or sampler2D, and ends with \";\"")]
    [InlineData("Resources/Audio/Horn.wav", "", "ID3", "Resources/Audio/Horn.wav: it doesn't begin as a WAV file: export it as WAV with 16 bits (PCM) and 44100 Hz, in mono or stereo")]
    [InlineData("Resources/Audio/Horn.WAV", "", "ID3", "Resources/Audio/Horn.WAV: it doesn't begin as a WAV file: export it as WAV with 16 bits (PCM) and 44100 Hz, in mono or stereo")]
    [InlineData("Resources/Audio/Mage_Orb.flac", "", "fLaC", "LuaScript/Config/Roles/Mage.lua:23: skills[id 1301]: audio: the game can't play Assets/Zorva/Resources/Audio/Mage_Orb.flac: replace it with an .ogg, .mp3 or .wav file, or rename it if it isn't the sound")]

    // Lists of effects.
    [InlineData("Prefab/Config/Character/Gfx_Mage.asset", "gfxAnimName Attack_01", "gfxAnimName Atack_01", "Prefab/Config/Character/Gfx_Mage.asset:#: gfxAnimName: nothing plays \"Atack_01\": did you mean \"Attack_01\"?")]
    [InlineData("Prefab/Config/Character/Gfx_Mage.asset", "Mage_Cast.prefab", "Mage_Csat.prefab", "Prefab/Config/Character/Gfx_Mage.asset:#: gfxPrefabPath: there is no Prefab/Gfx/Character/Mage_Csat.prefab: did you mean \"Prefab/Gfx/Character/Mage_Cast.prefab\"?")]
    [InlineData("Prefab/Config/Character/Gfx_Mage.asset", "Mage_Cast.prefab", "Archer_Shot.prefab", "Prefab/Config/Character/Gfx_Mage.asset:#: gfxPrefabPath: no battle loads it: list it for \"Mage\" in Config/Effects.lua")]
    [InlineData("Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset", "gfxAnimName Fly", "gfxAnimName Flight", "Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset:#: gfxAnimName: nothing plays \"Flight\": a bullet has Fly, Trigger, Explode")]
    [InlineData("Prefab/Config/Character/Gfx_Mage.asset", "gfxPos 0.2 0.9 0.7", "attachType Bone\n      gfxBonePath Figure/HandRigt", "Prefab/Config/Character/Gfx_Mage.asset:11: gfxBonePath: there is no View/Figure/HandRigt: did you mean \"Figure/HandRight\"?")]
    [InlineData("Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset", "gfxName Orb_Fly\n", "gfxName Orb_Fly\n      attachType Ground\n", "Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset:5: attachType: Ground isn't for bullets: take View or Effect")]
    [InlineData("Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset", "gfxName Orb_Fly\n", "gfxName Orb_Fly\n      attachType None\n", "Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset:5: attachType: None isn't for bullets: take View or Effect")]
    [InlineData("Prefab/Gfx/Character/EF_CH_Common_Death_01_0_Common.prefab", "Animator\n  Controller Art/Animation/Gfx/Circle.controller\n", "", "Prefab/Config/Character/Gfx__Common.asset:31: gfxPrefabPath: nothing starts it: its topmost object needs a ParticleSystem or an Animator")]
    [InlineData("LuaScript/Config/Effects.lua", "name = \"Mage\"", "name = \"Mgae\"", "Prefab/Config/Character/Gfx_Mage.asset:3: gfxParamList: no battle loads these effects: Config/Effects.lua lists none for \"Mage\": did you mean \"Mgae\"?")]

    // Tables.
    [InlineData("LuaScript/Config/Roles/Mage.lua", "Effect.HpEffect, value = -90", "Effect.HpEfect, value = -90", "LuaScript/Config/Roles/Mage.lua:#: Game.EffectType has no member 'HpEfect': did you mean \"HpEffect\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "\"RoleDamageHP\"", "\"RoleDamageHp\"", "LuaScript/Config/Roles/Mage.lua:@: passives[id 2101]: events: there is no \"RoleDamageHp\": did you mean \"RoleDamageHP\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "speed = 23", "spede = 23", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: spede: means nothing here: did you mean \"speed\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "hp_max = 860", "hp_maks = 860", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: hp_maks: means nothing here: did you mean \"hp_max\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "\"Attack_02\"", "\"Atack_02\"", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].actions[id 1]: animation: Mage has none named \"Atack_02\": did you mean \"Attack_02\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "energy = 3", "energy = 7", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1303]: energy: Mage has at most 5 (energy_max), so it can never pay 7")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "role_char = \"Mage\"", "role_char = \"Mgae\"", "LuaScript/Config/Roles/Mage.lua:@: skin[id 3]: role_char: there is no Prefab/Character/Mgae.prefab: did you mean \"Prefab/Character/Mage.prefab\"?\nLuaScript/Config/Roles/Mage.lua:@: skin[id 3]: role_char: there is no Art/Character/Mgae/Materials/Mgae.mat\nLuaScript/Config/Roles/Mage.lua:@: skin[id 3]: role_char: there is no Art/Character/Mgae/Materials/Mgae_A.mat: did you mean \"Art/Character/Mage/Materials/Mage_A.mat\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "role_char = \"Mage\"", "role_char = Mage", "LuaScript/Config/Roles/Mage.lua:#: nothing is named Mage: a text needs quotes, a name of the file's own \"local\"")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "State.EffectStunState, ", "State.EffectStunState, gfx = \"Mage_Dazed\", ", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].actions[id 1].effects[id 2].states[1]: gfx: no list of effects has \"Mage_Dazed\": did you mean \"Mage_Daze\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "id = 1302, ", "", "LuaScript/Config/Roles/Mage.lua: skills[2]: needs an id")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "speed = 23, ", "", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: speed: without one the role can't run")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "P.jolt(4)", "P.jolt", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].actions[id 1].effects[3]: must be a table, not a function: call it, with () behind its name")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "frame = 4, value = -60", "frame = 10, value = -60", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].actions[id 1]: effects[id 1]: frame: 10 never comes: the action ends after 9 (duration)")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "id = 1303", "id = 1304", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1304]: hasIcon: there is no Art/Texture/Skill/Skill_1304.png")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "env_cfg_index = 1, ", "", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: env_cfg_index: is needed: the number behind \"only\" in Map/Map1.map, or 1 if none stands there")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "spLevels = {", "spLevel = {", "LuaScript/Config/Modes/Stars.lua:@: star_drops[id 1]: spLevel: means nothing here: did you mean \"spLevels\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "{type = Effect.HpEffect, value = -90", "{value = -90", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1301].actions[id 1].effects[id 1]: type: is needed: a Game.EffectType")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "name = \"Orb\", name_res = \"Orb\"", "name = \"Fireball\", name_res = \"Fireball\"", "LuaScript/Config/Roles/Mage.lua:@: bullets[id 3]: name_res: there is no Prefab/Bullet/Bullet_Common_Fireball.prefab\nLuaScript/Config/Roles/Mage.lua:@: bullets[id 3]: name_res: there is no Prefab/Config/Bullet/Gfx_Bullet_Common_Fireball.asset")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "\"Mage_Orb\"", "\"Mage_Obr\"", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1301]: audio: there is no Audio/Mage_Obr: did you mean \"Audio/Mage_Orb\"?")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "env_name = \"Map1\"", "env_name = \"Mpa1\"", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: env_name: there is no Map/Mpa1.map: did you mean \"Map/Map1.map\"?")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "env_cfg_index = 1", "env_cfg_index = 3", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: env_cfg_index: Map/Map1.map has no variant 3")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "return {", "{", "LuaScript/Config/Modes/Stars.lua:#: unexpected symbol near '{': it needs a \"return\" before it")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "star_win_count = 9", "star_win_count = 0", "LuaScript/Config/Modes/Stars.lua:@: star_mode[id 1]: star_win_count: must be above 0, or no number of stars ends the battle")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "total_frame = 2700, ", "", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: total_frame: must be 15 or more, which is a second, or the match is over at once")]
    [InlineData("LuaScript/Config/Modes/LastOne.lua", "total_frame = 9000, ", "", "LuaScript/Config/Modes/LastOne.lua:@: match[id 2]: total_frame: without one no food grows again, and no creature comes")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "team_sizes = {3, 3}", "team_sizes = {2, 4}", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: team_sizes: team 1 has 4 roles, and Map/Map1.map a \"spawn\" for 3")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "team_player_ids = {1, 2, 3, 4, 5, 6}", "team_player_ids = {1, 2}", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: team_player_ids: needs an id for each of the 6 roles of team_sizes, or the stars of 4 count for nobody")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "team_sizes = {3, 3}, team_player_ids = {1, 2, 3, 4, 5, 6}", "team_player_ids = {1, 2}", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: team_sizes: stars are for two teams, such as {3, 3}\nLuaScript/Play.lua:12: lineUp: has 6 roles, but the match \"star_3v3\" counts the stars of 2 (team_player_ids)")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", ", hole_speed = 100", "", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: hole_speed: without one nobody comes out of the holes of Map/Map1.map")]
    [InlineData("Map/Map1.map", "    item Star_", "    # item Star_", "LuaScript/Config/Modes/Stars.lua:4: match[id 1]: env_cfg_index: variant 1 of Map/Map1.map has no stars, so there are only those that fall from the dead: it needs lines such as \"item Star_25 20 20 every 90\"")]
    [InlineData("LuaScript/Config/Items.lua", "\"Food_Berry\"", "\"Food_Bery\"", "LuaScript/Config/Items.lua:@: items[id 101]: name_res: there is no Prefab/Dynamic/Food_Bery.prefab: did you mean \"Prefab/Dynamic/Food_Berry.prefab\"?")]
    [InlineData("LuaScript/Config/EveryRole.lua", "conditions = {{meta = \"IdCondition\", v1 = \"food\", op = \"==\", v2 = \"101\"}}", "conditions = {meta = \"IdCondition\", v1 = \"food\", op = \"==\", v2 = \"101\"}", "LuaScript/Config/EveryRole.lua:@: passives[id 2001].conditions: each row needs braces of its own: conditions = {{...}}")]
    [InlineData("LuaScript/Config/Effects.lua", "\"Mage_Cast\"", "\"Mage_Csat\"", "LuaScript/Config/Effects.lua: effects[4]: prefabs: there is no Prefab/Gfx/Character/Mage_Csat.prefab: did you mean \"Prefab/Gfx/Character/Mage_Cast.prefab\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "  passives = {\n", "  pasives = {\n", "LuaScript/Config/Roles/Mage.lua: pasives: means nothing here: did you mean \"passives\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "return {", "while true do P.slow(20, 30) end\nreturn {", "LuaScript/Config/Roles/Mage.lua:#: this never ends: look for an endless loop here, or in what this line calls")]
    [InlineData("LuaScript/Config/Roles/Witch.lua", "", "return {}", "LuaScript/Config/Roles/Witch.lua: nothing reads it: list \"Roles.Witch\" in Config/Tables.lua, or delete it")]

    // Scripts.
    [InlineData("LuaScript/Battle (copy).lua", "", "return {}", "LuaScript/Battle (copy).lua: nothing requires this copy, and players without it can't play with you: delete it, or move it out of LuaScript")]
    [InlineData("LuaScript/Config - Copy/Items.lua", "", "return {}", "LuaScript/Config - Copy/Items.lua: nothing requires this copy, and players without it can't play with you: delete it, or move it out of LuaScript")]
    [InlineData("LuaScript/Shop.lua", "", "require 'Signals'.on('update', print", "LuaScript/Shop.lua:1: ')' expected near '<eof>'")]
    [InlineData("LuaScript/Shop.lua", "", "require 'bit' require \"Singals\"", "LuaScript/Shop.lua:1: there is no script \"Singals\": did you mean \"Signals\"?")]
    [InlineData("LuaScript/Shop.lua", "", "Signals.on(\"L2C_BattlePanelInit\", print)", "LuaScript/Shop.lua:1: the event bus tells \"L2C_BattlePanelInit\": Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.L2C_BattlePanelInit, ..., false)")]
    [InlineData("LuaScript/Shop.lua", "", "Signals.on(\"RoleDaed\", print)", "LuaScript/Shop.lua:1: there is no signal \"RoleDaed\": did you mean \"RoleDead\"?")]
    [InlineData("LuaScript/Play.lua", "2g-3a\"", "2g\"", "LuaScript/Play.lua:#: lineUp: has 5 roles, but the teams of the match \"star_3v3\" are for 6 (team_sizes)")]
    [InlineData("LuaScript/Play.lua", "2g-3a\"", "2g-3b\"", "LuaScript/Play.lua:#: lineUp: \"3b\" is nobody: a role is its number and then p, the player, or a, g, t or s, a bot")]
    [InlineData("LuaScript/Play.lua", "1p-2a-3g-1a-2g-3a", "p1-2a-3g-1a-2g-3a", "LuaScript/Play.lua:#: lineUp: \"p1\" is nobody: a role is its number and then p, the player, or a, g, t or s, a bot")]
    [InlineData("LuaScript/Play.lua", "match = 2, ", "match = 3, ", "LuaScript/Play.lua:#: match: there is no id 3")]
    [InlineData("LuaScript/Shop.lua", "", "return { picture = \"Art/Texture/Blak.png\" }", "LuaScript/Shop.lua:1: there is no file \"Art/Texture/Blak.png\": did you mean \"Art/Texture/Black.png\"?")]
    [InlineData("LuaScript/Shop.lua", "", "return { picture = \"Art/Texture/Skill/Skill_1101.png\" }", "LuaScript/Shop.lua:1: players don't have \"Art/Texture/Skill/Skill_1101.png\": what a script takes by its path must lie below Assets/Zorva/Resources")]
    public void A_mistake_is_told_with_its_place_and_what_to_do(string file, string words, string mistake, string told)
    {
        string[] lines = CheckWith(file, words, mistake, out string before);
        int place = before.IndexOf(words, StringComparison.Ordinal);
        int LineOf(int end) => before[..end].Count(letter => letter == '\n') + 1;
        // Nothing else, but for what refers to that file: the tool leaves it out.
        Assert.Equal(told.Replace("#", $"{LineOf(place)}").Replace("@", $"{LineOf(Math.Max(0, before.LastIndexOf("id = ", place + words.Length)))}").Split('\n').Select(text => "Assets/Zorva/" + text), lines.Where(line => !line.EndsWith(Resources.Unreadable)).Distinct());
    }

    /// <summary>Rows as above, without a mistake.</summary>
    [Theory]
    [InlineData("LuaScript/Config/Pieces.lua", "return Pieces", "local jolt = Pieces.jolt(4)\nfunction Pieces.jolt() return jolt end\nreturn Pieces")]
    [InlineData("Map/Map1.map", "crate 18.2 17.2", "crate\t18.2\t 17.2\t")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "box\t1 0.9\t1")]
    [InlineData("LuaScript/UI/MainMenu (copy).lua", "", "return {}")]
    [InlineData("LuaScript/Levels/Level 2.lua", "", "-- Read by: require(\"Levels.Level \" .. number)")]
    [InlineData("LuaScript/Battle (night).lua", "", "-- Read by: require \"Battle (night)\"")]
    public void A_correct_change_is_accepted_without_a_word(string file, string words, string others) => Assert.Empty(CheckWith(file, words, others, out _));

    private string[] CheckWith(string file, string words, string others, out string before)
    {
        string path = $"{content.Root}/Assets/Zorva/{file}";
        before = words == "" ? "" : File.ReadAllText(path);
        Assert.Contains(words, before);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, words == "" ? others : before.Replace(words, others));
            return content.Check();
        }
        finally
        {
            if (words == "") File.Delete(path);
            else File.WriteAllText(path, before);
        }
    }

    [Theory]
    [InlineData("local function tell(name) Signals.send(name) end Signals.on('ShopOpened', print) tell 'ShopOpened'")]
    [InlineData("local DEAD = 'RoleDied' Signals.on('RoleDied', print) Signals.send(DEAD)")]
    [InlineData("for _, name in ipairs { 'Died', 'Won' } do Signals.send('Role' .. name) end Signals.on('RoleDied', print)")]
    [InlineData("local told = { RoleKillComplete = 1 } for name in pairs(told) do Signals.send(name) end Signals.on('RoleKillComplete', print)")]
    [InlineData("local new, clear = require 'table.new', require('table.clear')")]
    [InlineData("local Screen, prices = require \"UI/Screen\", require 'Config.Shop'")]
    [InlineData("local prices = require('Config/' .. 'Shop')")]
    [InlineData("--[[ Before:\nrequire 'UI.OldShop'\nSignals.on('RoleDaed', print)\n]] -- require 'Nothing'")]
    [InlineData("local sum = load('return a.b') local item = { picture = 'Sword.png' }")]
    [InlineData("local ENTRIES = { { text = 'Sword {new}' }, { ['run'] = print } }")]
    public void A_script_without_a_mistake_gets_no_warning(string script)
    {
        string[] files = [content.Root + "/Assets/Zorva/LuaScript/UI/Shop.lua", content.Root + "/Assets/Zorva/LuaScript/Config/Shop.lua"];
        try
        {
            File.WriteAllText(files[0], script);
            if (script.Contains("Config")) File.WriteAllText(files[1], "return { sword = 5 }");
            content.ExpectRight();
        }
        finally
        {
            foreach (string file in files) File.Delete(file);
        }
    }

    [Fact]
    public void The_games_own_content_has_neither_mistake_nor_warning() => content.ExpectRight();

    [Fact]
    public void What_editors_put_into_the_sources_and_beside_them_is_no_mistake()
    {
        using Copy edited = new();
        foreach (string file in Directory.GetFiles(edited.Root, "*", SearchOption.AllDirectories))
        {
            File.WriteAllBytes(file, [.. Encoding.UTF8.Preamble, .. File.ReadAllBytes(file)]);
            File.WriteAllText(file + "~", "as it was before {");
            // The lock of an unsaved file is a link that leads nowhere.
            File.CreateSymbolicLink($"{Path.GetDirectoryName(file)}/.#{Path.GetFileName(file)}", "ann@home.4711");
        }
        edited.ExpectRight();
    }

    public sealed class Copy : IDisposable
    {
        public string Root { get; } = Directory.CreateTempSubdirectory("zorva-content-").FullName;

        public Copy() => FolderCopy.Make(Folders.ApplicationData + "/Zorva", Root + "/Assets/Zorva");

        /// <summary>What a build and a develop run say, a line each.</summary>
        public string[] Check()
        {
            using LogLines log = new();
            if (MapBuild.Run(Root)) new ContentBuild(Root, "").Run(packs: false);
            return [.. log];
        }

        public void ExpectRight()
        {
            string[] lines = Check();
            Assert.True(lines.Length == 0, string.Join('\n', lines));
        }

        public void Dispose()
        {
            Resources.Source = null;
            Directory.Delete(Root, recursive: true);
        }
    }
}
