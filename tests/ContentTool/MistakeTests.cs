using System;
using System.IO;
using System.Linq;
using System.Text;
using Xunit;
using Zorva.ContentTool;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests the checks that builds and "./play --develop" run on the game's content, by introducing mistakes into a copy.</summary>
public sealed class MistakeTests(MistakeTests.Copy content) : IClassFixture<MistakeTests.Copy>
{
    /// <summary>
    /// Each case has a file in Assets/Zorva, a text in the file (empty for a new file), its replacement, and the expected messages. In a
    /// message, # stands for the line number of the replaced text, and @ for the line number of the table row's id.
    /// </summary>
    [Theory]
    // Maps.
    [InlineData("Map/Map1.map", "  crate 18.2 17.2", "   crate 18.2 17.2", "Map/Map1.map:#: is indented below \"dive\", which takes no lines below it: align the two lines")]
    [InlineData("Map/Map1.map", "  crate 18.2 17.2", "crate 18.2 17.2", "Map/Map1.map:#: crate: is indented less than the lines around it: align it with them")]
    [InlineData("Map/Map1.map", "crate 18.2 17.2", "crate 18.2, 17.2", "Map/Map1.map:#: \"18.2,\" isn't a number: write 18.2")]
    [InlineData("Map/Map1.map", "crate 18.2 17.2", "crate 18.2,17.2", "Map/Map1.map:#: \"18.2,17.2\" isn't a number: write 18.2 17.2")]
    [InlineData("Map/Map1.map", "  crate 18.2 17.2", "  crat 18.2 17.2", "Map/Map1.map:#: crat: unknown key: did you mean \"crate\"?")]
    [InlineData("Map/Map1.map", "\nboth\n", "\nboht\n", "Map/Map1.map:5: boht: unknown key: did you mean \"both\"?")]
    [InlineData("Map/Map1.map", "block 20 5 size 6 1", "block 20 5 siez 6 1", "Map/Map1.map:#: block: unknown option \"siez\": did you mean \"size\"?")]
    [InlineData("Map/Map1.map", "block 20 5 size 6 1", "block 20 5 size 6,5 1", "Map/Map1.map:#: \"6,5\" isn't a number: write 6.5")]
    [InlineData("Map/Map1.map", "block Pillar", "block Piller", "Map/Map1.map:#: block: template Prefab/Environment/Piller.prefab not found: did you mean \"Prefab/Environment/Pillar.prefab\"?")]
    [InlineData("Map/Map1.map", "item Berry", "item Bery", "Map/Map1.map:#: item: unknown item \"Bery\": did you mean \"Berry\"?")]
    [InlineData("Map/Map1.map", "    victory 20 13 radius 3 team 0\n", "", "Map/Map1.map:2: size: the match \"star_3v3\" needs a \"victory\" for each team, where it delivers its stars")]
    [InlineData("Map/Map1.map", "radius 3 team 0", "radius 3", "Map/Map1.map:#: victory: needs the team that delivers its stars here, such as \"team 0\"")]
    [InlineData("Map/Map1.map", "victory 20 13 radius 3", "victory 20 17.4 radius 3", "Map/Map1.map:#: victory: overlaps the victory at 20 22.6, which belongs to the other team: make them smaller, or move them apart")]
    [InlineData("Map/Map1.map", "  poison\n", "", "Map/Map1.map:2: size: the match \"last_one\" needs \"poison\", which drives the roles together")]
    [InlineData("Map/Map1.map", "grass 6 15 to 9 18", "grass 6 15 to 9 20", "Map/Map1.map:#: grass: needs 0.4 units of free space around it, because roles that touch a bridge can't hide: the bridge at 4.5 21 is in the way")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "radius = 35", "radius = 60", "Map/Map1.map:7: water: needs 1.5 units of free space around it, because roles that come out land there: the crate at 18.3 23.8 is in the way. This depends on the largest role, Mage: its radius is 60\nMap/Map1.map:18: ledge: needs 1.2 units of free space around it, because roles that jump down land there: the crate at 21.7 16.2 is in the way. This depends on the largest role, Mage: its radius is 60")]
    [InlineData("Map/Map1.map", "bridge 4.5 21", "bridge 4 21", "Map/Map1.map:#: bridge: the sides next to the water must be at whole units: move it by 0.5")]
    [InlineData("Map/Map1.map", "    spawn 5 12\n", "    spawn 5 12\n    block 5 10.5 size 5 1\n    block 5 13.5 size 5 1\n    block 2.9 12 size 1 2\n    block 7.1 12 size 1 2\n", "Map/Map1.map:#: spawn: is walled in: leave a path to the other spawn points that is wider than 0.7 units, or a way through crates, a climb or a hole")]

    // Templates.
    [InlineData("Prefab/Environment/Crate.prefab", "MeshRenderer", "MeshRendrer", "Prefab/Environment/Crate.prefab:#: unknown component \"MeshRendrer\": did you mean \"MeshRenderer\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "Static yes", "Statc yes", "Prefab/Environment/Crate.prefab:#: MeshRenderer has no field \"Statc\": did you mean \"Static\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "box 1 0,9 1", "Prefab/Environment/Crate.prefab:#: \"0,9\" isn't a number: write 0.9")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "bix 1 0.9 1", "Prefab/Environment/Crate.prefab:#: unknown shape \"bix\": did you mean \"box\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1 colour crate\n", "box 1 0.9 1 colour carte\n", "Prefab/Environment/Crate.prefab:#: unknown colour \"carte\": did you mean \"crate\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "Solid.mat", "Sollid.mat", "Prefab/Environment/Crate.prefab:#: Material \"Art/Material/Sollid.mat\" not found: did you mean \"Art/Material/Solid.mat\"?")]
    [InlineData("Prefab/Character/Slime.prefab", "Art/Animation/Slime.controller", "Art/Animation/Slmie.controller", "Prefab/Character/Slime.prefab:#: AnimatorController \"Art/Animation/Slmie.controller\" not found: did you mean \"Art/Animation/Slime.controller\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "  Mesh\n", "    Mesh\n", "Prefab/Environment/Crate.prefab:#: is indented below \"Static\", which takes no lines below it: align the two lines")]
    [InlineData("Prefab/Poster.prefab", "", "at 0,5 1 1", "Prefab/Poster.prefab:1: \"0,5\" isn't a number: write 0.5")]
    [InlineData("Art/Animation/Role/Idle.clip", "node Body", "node Boddy", "Art/Animation/Role/Idle.clip:#: node: no template that plays this clip has an object \"Boddy\": did you mean \"Body\"?")]
    [InlineData("Prefab/Character/Mage.prefab", "    object Head\n", "  object Head\n", "Prefab/Character/Mage.prefab:#: object: is indented less than the lines around it: align it with them")]
    [InlineData("Prefab/Character/Slime.prefab", "SkinnedMeshRenderer", "MeshRenderer", "Prefab/Character/Slime.prefab:#: MeshRenderer: must be a SkinnedMeshRenderer, or this part doesn't turn transparent in grass or flash when hit")]
    [InlineData("Prefab/Character/Slime.prefab", "Art/Character/Slime/Materials/Slime.mat", "Art/Material/Solid.mat", "Prefab/Character/Slime.prefab:#: SharedMaterials: must be the role's own material, Art/Character/Slime/Materials/Slime.mat, or this part doesn't turn transparent in grass or flash when hit")]

    [InlineData("Art/Character/Slime/Materials/Slime.mat", "Role.shader", "Lit.shader", "Art/Character/Slime/Materials/Slime.mat:#: shader: without the property _ShineMultipler, the role doesn't flash when hit: use Shader/Role.shader, or Shader/RoleTransparent.shader for grass")]
    [InlineData("Prefab/Bullet/Bullet_Common_Orb.prefab", "object View", "object Veiw", "Prefab/Bullet/Bullet_Common_Orb.prefab: a bullet needs an object \"View\" that contains everything visible")]
    [InlineData("Prefab/Character/Slime.prefab", "object Effect_001", "object Effect_01", "Prefab/Character/Slime.prefab: a role needs an object \"Effect_001\": its name and bars are shown above it")]
    [InlineData("Prefab/Gfx/Character/Mage_Cast.prefab", "    Rate 50\n", "", "Prefab/Gfx/Character/Mage_Cast.prefab:13: ParticleSystem: emits no particles without Burst or Rate")]
    [InlineData("Prefab/Environment/Bare.prefab", "", "MeshRenderer", "Prefab/Environment/Bare.prefab:1: MeshRenderer: is invisible without a Mesh")]
    [InlineData("Prefab/Environment/Spawn.prefab", "# A spawn point.", "active no", "Prefab/Environment/Spawn.prefab: needs a MeshRenderer with a Mesh, which defines its size on a map")]
    [InlineData("Prefab/UI/RoleUI.prefab", "SpriteName Trail", "SpriteName Tral", "Prefab/UI/RoleUI.prefab:#: SpriteName: the atlas has no sprite \"Tral\": did you mean \"Trail\"?")]
    [InlineData("Art/UI/Common.atlas", "picture Plain", "picture Button", "Art/UI/Common.atlas:#: there are two sprites named \"Button\": rename one of them")]
    [InlineData("Resources/Audio/Button.mp3", "", "ID3", "Resources/Audio/Button.sound: is hidden by Assets/Zorva/Resources/Audio/Button.mp3, which has the same name: rename one of them")]
    [InlineData("Shader/UnlitTransparent.shader", "#pragma blend alpha", "#pragma blend alfa", "Shader/UnlitTransparent.shader:#: unknown pragma \"blend alfa\": did you mean \"blend alpha\"?")]
    [InlineData("Shader/UnlitTransparent.shader", "#pragma blend alpha", "#pragma queue 3O10", "Shader/UnlitTransparent.shader:#: queue must be an integer, not \"3O10\"")]
    [InlineData("Shader/Water.shader", "_LightColor = vec4(1);", "_LightColor = vec4(1)", "Art/Material/Environment/Water.mat:2: invalid property \"uniform vec4 _LightColor = vec4(1)\" in Assets/Zorva/Shader/Water.shader: it must be a float, int, vec4 or sampler2D, and end with \";\"")]
    [InlineData("Resources/Audio/Horn.wav", "", "ID3", "Resources/Audio/Horn.wav: not a WAV file: export it as WAV with 16 bits (PCM) and 44100 Hz, in mono or stereo")]
    [InlineData("Resources/Audio/Horn.WAV", "", "ID3", "Resources/Audio/Horn.WAV: not a WAV file: export it as WAV with 16 bits (PCM) and 44100 Hz, in mono or stereo")]
    [InlineData("Resources/Audio/Mage_Orb.flac", "", "fLaC", "LuaScript/Config/Roles/Mage.lua:23: skills[id 1301]: audio: the game can't play Assets/Zorva/Resources/Audio/Mage_Orb.flac: convert it to .ogg, .mp3 or .wav, or rename it if it isn't the sound")]

    // Lists of effects.
    [InlineData("Prefab/Config/Character/Gfx_Mage.asset", "gfxAnimName Attack_01", "gfxAnimName Atack_01", "Prefab/Config/Character/Gfx_Mage.asset:#: gfxAnimName: unknown animation \"Atack_01\": did you mean \"Attack_01\"?")]
    [InlineData("Prefab/Config/Character/Gfx_Mage.asset", "Mage_Cast.prefab", "Mage_Csat.prefab", "Prefab/Config/Character/Gfx_Mage.asset:#: gfxPrefabPath: Prefab/Gfx/Character/Mage_Csat.prefab not found: did you mean \"Prefab/Gfx/Character/Mage_Cast.prefab\"?")]
    [InlineData("Prefab/Config/Character/Gfx_Mage.asset", "Mage_Cast.prefab", "Archer_Shot.prefab", "Prefab/Config/Character/Gfx_Mage.asset:#: gfxPrefabPath: the template is never loaded: add it to the row \"Mage\" in Config/Effects.lua")]
    [InlineData("Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset", "gfxAnimName Fly", "gfxAnimName Flight", "Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset:#: gfxAnimName: unknown animation \"Flight\": a bullet has Fly, Trigger, Explode")]
    [InlineData("Prefab/Config/Character/Gfx_Mage.asset", "gfxPos 0.2 0.9 0.7", "attachType Bone\n      gfxBonePath Figure/HandRigt", "Prefab/Config/Character/Gfx_Mage.asset:11: gfxBonePath: View/Figure/HandRigt not found: did you mean \"Figure/HandRight\"?")]
    [InlineData("Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset", "gfxName Orb_Fly\n", "gfxName Orb_Fly\n      attachType Ground\n", "Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset:5: attachType: Ground isn't supported for bullets: use View or Effect")]
    [InlineData("Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset", "gfxName Orb_Fly\n", "gfxName Orb_Fly\n      attachType None\n", "Prefab/Config/Bullet/Gfx_Bullet_Common_Orb.asset:5: attachType: None isn't supported for bullets: use View or Effect")]
    [InlineData("Prefab/Gfx/Character/EF_CH_Common_Death_01_0_Common.prefab", "Animator\n  Controller Art/Animation/Gfx/Circle.controller\n", "", "Prefab/Config/Character/Gfx__Common.asset:31: gfxPrefabPath: the effect never starts: the template's root object needs a ParticleSystem or an Animator")]
    [InlineData("Prefab/Gfx/Character/Mage_Cast.prefab", "ParticleSystem\n  SharedMaterials Art/Material/Gfx/Glow.mat\n", "Animator\n  Controller Art/Animation/Gfx/Circle.controller\nobject Light\n ParticleSystem\n  SharedMaterials Art/Material/Gfx/Glow.mat\n", "Prefab/Config/Character/Gfx_Mage.asset:8: gfxPrefabPath: the effect never starts: the template's root object needs a ParticleSystem")]
    [InlineData("LuaScript/Config/Effects.lua", "name = \"Mage\"", "name = \"Mgae\"", "Prefab/Config/Character/Gfx_Mage.asset:3: gfxParamList: these effects are never loaded: Config/Effects.lua has no row named \"Mage\": did you mean \"Mgae\"?")]

    // Tables.
    [InlineData("LuaScript/Config/Roles/Mage.lua", "Effect.HpEffect, value = -90", "Effect.HpEfect, value = -90", "LuaScript/Config/Roles/Mage.lua:#: Game.EffectType has no member 'HpEfect': did you mean \"HpEffect\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "\"RoleDamageHP\"", "\"RoleDamageHp\"", "LuaScript/Config/Roles/Mage.lua:@: passives[id 2101]: events: unknown name \"RoleDamageHp\": did you mean \"RoleDamageHP\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "speed = 23", "spede = 23", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: spede: unknown key: did you mean \"speed\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "hp_max = 860", "hp_maks = 860", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: hp_maks: unknown key: did you mean \"hp_max\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "\"Attack_02\"", "\"Atack_02\"", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].actions[id 1]: animation: Mage has no animation \"Atack_02\": did you mean \"Attack_02\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "energy = 3", "energy = 7", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1303]: energy: the skill costs 7, but Mage has at most 5 (energy_max)")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "role_char = \"Mage\"", "role_char = \"Mgae\"", "LuaScript/Config/Roles/Mage.lua:@: skin[id 3]: role_char: Prefab/Character/Mgae.prefab not found: did you mean \"Prefab/Character/Mage.prefab\"?\nLuaScript/Config/Roles/Mage.lua:@: skin[id 3]: role_char: Art/Character/Mgae/Materials/Mgae.mat not found\nLuaScript/Config/Roles/Mage.lua:@: skin[id 3]: role_char: Art/Character/Mgae/Materials/Mgae_A.mat not found: did you mean \"Art/Character/Mage/Materials/Mage_A.mat\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "role_char = \"Mage\"", "role_char = Mage", "LuaScript/Config/Roles/Mage.lua:#: unknown name Mage: strings need quotes, and variables a \"local\"")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "State.EffectStunState, ", "State.EffectStunState, gfx = \"Mage_Dazed\", ", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].actions[id 1].effects[id 2].states[1]: gfx: unknown effect \"Mage_Dazed\": did you mean \"Mage_Daze\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "id = 1302, ", "", "LuaScript/Config/Roles/Mage.lua: skills[2]: an id is required")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "speed = 23, ", "", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: speed: is missing, so the role can't move: write 0 if that is intended")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "speed = 23, ", "speed = 0.23, ", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: speed: is in hundredths of a unit per logic frame: write 23 for 0.23 units")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "collect_radius = 75,", "", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: collect_radius: is missing, so the role can't collect food and stars: write 0 if that is intended")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "aim_around(250)", "aim_around(2)", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].op: radius: is in hundredths of a unit: write 200 for 2 units")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "speed = 23, ", "speed = 23, scale = 1.5, ", "LuaScript/Config/Roles/Mage.lua:@: role[id 3]: scale: is in percent: write 150 for 1.5 times the size")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "P.jolt(4)", "P.jolt", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].actions[id 1].effects[3]: must be a table, not a function: add () after its name to call it")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "frame = 4, value = -60", "frame = 10, value = -60", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302].actions[id 1]: effects[id 1]: frame: 10 is after the end of the action, which has the duration 9")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "id = 1303", "id = 1304", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1304]: hasIcon: Art/Texture/Skill/Skill_1304.png not found")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "env_cfg_index = 1, ", "", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: env_cfg_index: is required: the number after \"only\" in Map/Map1.map, or 1 if the map has no \"only\"")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "spLevels = {", "spLevel = {", "LuaScript/Config/Modes/Stars.lua:@: star_drops[id 1]: spLevel: unknown key: did you mean \"spLevels\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "{type = Effect.HpEffect, value = -90", "{value = -90", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1301].actions[id 1].effects[id 1]: type: is required: a Game.EffectType")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "name = \"Orb\", name_res = \"Orb\"", "name = \"Fireball\", name_res = \"Fireball\"", "LuaScript/Config/Roles/Mage.lua:@: bullets[id 3]: name_res: Prefab/Bullet/Bullet_Common_Fireball.prefab not found\nLuaScript/Config/Roles/Mage.lua:@: bullets[id 3]: name_res: Prefab/Config/Bullet/Gfx_Bullet_Common_Fireball.asset not found")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "\"Mage_Orb\"", "\"Mage_Obr\"", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1301]: audio: Audio/Mage_Obr not found: did you mean \"Audio/Mage_Orb\"?")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "env_name = \"Map1\"", "env_name = \"Mpa1\"", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: env_name: Map/Mpa1.map not found: did you mean \"Map/Map1.map\"?")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "env_cfg_index = 1", "env_cfg_index = 3", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: env_cfg_index: Map/Map1.map has no variant 3")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "return {", "{", "LuaScript/Config/Modes/Stars.lua:#: unexpected symbol near '{': a \"return\" is missing before it")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "star_win_count = 9", "star_win_count = 0", "LuaScript/Config/Modes/Stars.lua:@: star_mode[id 1]: star_win_count: must be above 0, or no number of stars wins the battle")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "total_frame = 2700, ", "", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: total_frame: must be at least 15 (one second), or the battle ends immediately")]
    [InlineData("LuaScript/Config/Modes/LastOne.lua", "total_frame = 9000, ", "", "LuaScript/Config/Modes/LastOne.lua:@: match[id 2]: total_frame: is 0, so food doesn't respawn and no neutral creatures spawn")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "team_sizes = {3, 3}", "team_sizes = {2, 4}", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: team_sizes: team 1 has 4 roles, but Map/Map1.map has \"spawn\" lines for only 3")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "team_player_ids = {1, 2, 3, 4, 5, 6}", "team_player_ids = {1, 2}", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: team_player_ids: needs an id for each of the 6 roles in team_sizes, or the stars of 4 roles don't count")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", "team_sizes = {3, 3}, team_player_ids = {1, 2, 3, 4, 5, 6}", "team_player_ids = {1, 2}", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: team_sizes: a star battle needs two teams, such as {3, 3}\nLuaScript/Play.lua:13: lineUp: has 6 roles, but the match \"star_3v3\" only counts the stars of 2 (team_player_ids)")]
    [InlineData("LuaScript/Config/Modes/Stars.lua", ", hole_speed = 100", "", "LuaScript/Config/Modes/Stars.lua:@: match[id 1]: hole_speed: must be above 0, or roles never get out of the holes in Map/Map1.map")]
    [InlineData("Map/Map1.map", "    item Star_", "    # item Star_", "LuaScript/Config/Modes/Stars.lua:4: match[id 1]: env_cfg_index: variant 1 of Map/Map1.map spawns no stars, so there are only those that killed roles drop: add lines such as \"item Star_25 20 20 every 90\" to the map")]
    [InlineData("LuaScript/Config/Items.lua", "\"Food_Berry\"", "\"Food_Bery\"", "LuaScript/Config/Items.lua:@: items[id 101]: name_res: Prefab/Dynamic/Food_Bery.prefab not found: did you mean \"Prefab/Dynamic/Food_Berry.prefab\"?")]
    [InlineData("LuaScript/Config/EveryRole.lua", "conditions = {{meta = \"IdCondition\", v1 = \"food\", op = \"==\", v2 = \"101\"}}", "conditions = {meta = \"IdCondition\", v1 = \"food\", op = \"==\", v2 = \"101\"}", "LuaScript/Config/EveryRole.lua:@: passives[id 2001].conditions: must be a list of rows, each in its own braces: conditions = {{...}}")]
    [InlineData("LuaScript/Config/Effects.lua", "\"Mage_Cast\"", "\"Mage_Csat\"", "LuaScript/Config/Effects.lua: effects[4]: prefabs: Prefab/Gfx/Character/Mage_Csat.prefab not found: did you mean \"Prefab/Gfx/Character/Mage_Cast.prefab\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "  passives = {\n", "  pasives = {\n", "LuaScript/Config/Roles/Mage.lua: pasives: unknown key: did you mean \"passives\"?")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "return {", "while true do P.slow(20, 30) end\nreturn {", "LuaScript/Config/Roles/Mage.lua:#: infinite loop: look for it here, or in a function that this line calls")]
    [InlineData("LuaScript/Config/Roles/Witch.lua", "", "return {}", "LuaScript/Config/Roles/Witch.lua: is never loaded: list \"Roles.Witch\" in Config/Tables.lua, or delete the file")]
    [InlineData("LuaScript/Config/Roles/Mage.lua", "cd = 150", "cd = 5000", "LuaScript/Config/Roles/Mage.lua:@: skills[id 1302]: cd: is in logic frames, 15 per second: 5000 is 333 seconds")]
    [InlineData("LuaScript/Config/Roles/Slime.lua", "\"RoleDamageHP\"", "\"RoleInitComplete\"", "LuaScript/Config/Roles/Slime.lua:@: passives[id 2901]: events: RoleInitComplete doesn't start skills of neutral creatures: use RoleGenerateComplete, which occurs when they spawn")]

    // Scripts.
    [InlineData("LuaScript/Battle (copy).lua", "", "return {}", "LuaScript/Battle (copy).lua: no script requires this copy, but players without it can't join your battles: delete it, or move it out of LuaScript")]
    [InlineData("LuaScript/Config - Copy/Items.lua", "", "return {}", "LuaScript/Config - Copy/Items.lua: no script requires this copy, but players without it can't join your battles: delete it, or move it out of LuaScript")]
    [InlineData("LuaScript/UI/News.lua", "\nreturn News\n", "\n", "LuaScript/UI/News.lua: must return a table: is a \"return\" missing?")]
    [InlineData("LuaScript/Shop.lua", "", "require 'Signals'.on('update', print", "LuaScript/Shop.lua:1: ')' expected near '<eof>'")]
    [InlineData("LuaScript/Shop.lua", "", "require 'bit' require \"Singals\"", "LuaScript/Shop.lua:1: unknown script \"Singals\": did you mean \"Signals\"?")]
    [InlineData("LuaScript/Shop.lua", "", "Signals.on(\"L2C_BattlePanelInit\", print)", "LuaScript/Shop.lua:1: \"L2C_BattlePanelInit\" is an event, not a signal: use Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.L2C_BattlePanelInit, ..., false)")]
    [InlineData("LuaScript/Shop.lua", "", "Signals.on(\"RoleDaed\", print)", "LuaScript/Shop.lua:1: unknown signal \"RoleDaed\": did you mean \"RoleDead\"?")]
    [InlineData("LuaScript/Play.lua", "2g-3a\"", "2g\"", "LuaScript/Play.lua:#: lineUp: has 5 roles, but the teams of the match \"star_3v3\" have 6 (team_sizes)")]
    [InlineData("LuaScript/Play.lua", "2g-3a\"", "2g-3b\"", "LuaScript/Play.lua:#: lineUp: invalid role \"3b\": write its number followed by p (the player) or a, g, t or s (a bot)")]
    [InlineData("LuaScript/Play.lua", "1p-2a-3g-1a-2g-3a", "p1-2a-3g-1a-2g-3a", "LuaScript/Play.lua:#: lineUp: invalid role \"p1\": write its number followed by p (the player) or a, g, t or s (a bot)")]
    [InlineData("LuaScript/Play.lua", "match = 2, ", "match = 3, ", "LuaScript/Play.lua:#: match: unknown id 3")]
    [InlineData("LuaScript/Shop.lua", "", "return { picture = \"Art/Texture/Blak.png\" }", "LuaScript/Shop.lua:1: file \"Art/Texture/Blak.png\" not found: did you mean \"Art/Texture/Black.png\"?")]
    [InlineData("LuaScript/Shop.lua", "", "return { picture = \"Art/Texture/Skill/Skill_1101.png\" }", "LuaScript/Shop.lua:1: players don't have \"Art/Texture/Skill/Skill_1101.png\": files that scripts load by path must be in Assets/Zorva/Resources")]
    public void Errors_in_content_files_are_reported_with_their_location_and_an_explanation(string file, string original, string replacement, string messages)
    {
        string[] lines = CheckWith(file, original, replacement, out string before);
        int place = before.IndexOf(original, StringComparison.Ordinal);
        int LineOf(int end) => before[..end].Count(letter => letter == '\n') + 1;
        // A broken file also causes errors in the files that refer to it. Ignore those, like the content tool does.
        Assert.Equal(messages.Replace("#", $"{LineOf(place)}").Replace("@", $"{LineOf(Math.Max(0, before.LastIndexOf("id = ", place + original.Length)))}").Split('\n').Select(text => "Assets/Zorva/" + text), lines.Where(line => !line.EndsWith(Resources.Unreadable)).Distinct());
    }

    /// <summary>Removes a file from the list in Tables.lua. Each of these files defines something that a table or map refers to.</summary>
    [Theory]
    [InlineData("EveryRole", "passives: unknown id 2001")]
    [InlineData("Roles.Slime", "item: unknown item \"Slime\"")]
    public void A_file_that_is_never_loaded_is_reported_together_with_the_errors_that_this_causes(string file, string error)
    {
        string[] lines = CheckWith("LuaScript/Config/Tables.lua", $"\"{file}\",", "", out _);
        Assert.Contains(lines, line => line.EndsWith(error));
        Assert.Equal($"Assets/Zorva/LuaScript/Config/{file.Replace('.', '/')}.lua: is never loaded: list \"{file}\" in Config/Tables.lua, or delete the file", lines[^1]);
    }

    /// <summary>For the parameters, see <see cref="Errors_in_content_files_are_reported_with_their_location_and_an_explanation"/>.</summary>
    [Theory]
    [InlineData("LuaScript/Config/Pieces.lua", "return Pieces", "local jolt = Pieces.jolt(4)\nfunction Pieces.jolt() return jolt end\nreturn Pieces")]
    [InlineData("Map/Map1.map", "crate 18.2 17.2", "crate\t18.2\t 17.2\t")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "box\t1 0.9\t1")]
    [InlineData("LuaScript/UI/MainMenu (copy).lua", "", "return {}")]
    [InlineData("LuaScript/Levels/Level 2.lua", "", "-- Read by: require(\"Levels.Level \" .. number)")]
    [InlineData("LuaScript/Battle (night).lua", "", "-- Read by: require \"Battle (night)\"")]
    public void Correct_changes_to_the_content_cause_no_warnings(string file, string original, string replacement) => Assert.Empty(CheckWith(file, original, replacement, out _));

    private string[] CheckWith(string file, string original, string replacement, out string before)
    {
        string path = $"{content.Root}/Assets/Zorva/{file}";
        before = original == "" ? "" : File.ReadAllText(path);
        Assert.Contains(original, before);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, original == "" ? replacement : before.Replace(original, replacement));
            return content.Check();
        }
        finally
        {
            if (original == "") File.Delete(path);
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
    [InlineData("local prices = require 'Config.Shop' if prices.sword then return { 5 } else return {} end")]
    [InlineData("local shop = require 'UI.Shop' print(shop.sword) if math.random() > 2 then return { 5 } else return {} end")]
    [InlineData("require 'UI.Shop' print('return nothing')")]
    [InlineData("local shop = require 'UI.Shop' print(shop.sword) module 'UI.Shop'")]
    [InlineData("local _, shop = 5, require 'UI.Shop' assert(require 'UI.Shop')")]
    [InlineData("--[[ Before:\nrequire 'UI.OldShop'\nSignals.on('RoleDaed', print)\n]] -- require 'Nothing'")]
    [InlineData("local sum = load('return a.b') local item = { picture = 'Sword.png' }")]
    [InlineData("local ENTRIES = { { text = 'Sword {new}' }, { ['run'] = print } }")]
    public void Correct_scripts_cause_no_warnings(string script)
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
    public void The_content_of_the_game_has_no_errors_or_warnings() => content.ExpectRight();

    [Fact]
    public void Backup_and_lock_files_of_text_editors_are_ignored()
    {
        using Copy edited = new();
        foreach (string file in Directory.GetFiles(edited.Root, "*", SearchOption.AllDirectories))
        {
            File.WriteAllBytes(file, [.. Encoding.UTF8.Preamble, .. File.ReadAllBytes(file)]);
            File.WriteAllText(file + "~", "as it was before {");
            // Some editors lock unsaved files with a dangling symbolic link.
            File.CreateSymbolicLink($"{Path.GetDirectoryName(file)}/.#{Path.GetFileName(file)}", "ann@home.4711");
        }
        edited.ExpectRight();
    }

    public class Copy : IDisposable
    {
        public string Root { get; } = Directory.CreateTempSubdirectory("zorva-content-").FullName;

        public Copy() => FolderCopy.Make(Folders.ApplicationData + "/Zorva", Root + "/Assets/Zorva");

        /// <summary>Runs the checks of a build. Returns the messages.</summary>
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
