/*
 * Introduces mistakes into a small content project and compares what the content checks report
 * with the messages that are expected. Most tests hand a file, a text in it, a replacement and the
 * messages to Expect, which edits the project, works out line numbers, runs project.Check and
 * compares the whole list. Tests that need new files write them first, then call the shorter
 * Expect. The tests near the end make correct but unusual changes and require silence. Apart from
 * the last one, they all edit a single shared project, so edits have to be undone after each test.
 */
using System;
using System.IO;
using System.Linq;
using System.Text;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests the checks that builds and "./play --develop" run on the game's content, by introducing mistakes into a small project.</summary>
public sealed class MistakeTests(ContentProject project) : IClassFixture<ContentProject>, IDisposable
{
    /// <summary>
    /// xUnit creates an instance of this class for each test case, but one ContentProject for all
    /// of them, and disposes the instance after its case. Undoing the edits here gives the next
    /// case the unchanged files. Without it, a mistake would also show up in the messages of later
    /// cases.
    /// </summary>
    public void Dispose() => project.Undo();

    /// <summary>
    /// Replaces a text in a file, and expects messages. Each starts with its location: # is the line of the replaced text, @ the line with the
    /// id of the table row, and : the file without a line. Messages about another file start with its path.
    /// </summary>
    private void Expect(string file, string original, string replacement, string messages, bool bakesMaps = false)
    {
        // This is the text of the file before the edit. Positions have to be searched in it,
        // because the replaced text may no longer exist afterwards.
        string before = project.Replace(file, original, replacement);
        // The place is the first occurrence of the text. The search for the row runs backwards
        // from the end of that text, so an id inside it counts too, and otherwise the nearest one
        // before it. For "speed = 23" in Mage.lua, that is the row of role 3. This is a plain text
        // search: if a nested row with its own id stands between the row's id and the changed
        // field, the nested one is found.
        int place = before.IndexOf(original, StringComparison.Ordinal), row = before.LastIndexOf("id = ", place + original.Length, StringComparison.Ordinal);
        // The markers are replaced together with their colon, and wherever they occur, so several
        // messages can share a location. The numbers refer to the file before the edit. They
        // therefore don't fit a mistake on the second line of a replacement, which needs a literal
        // number.
        Expect(file, messages.Replace("#:", LineOf(place)).Replace("@:", LineOf(row)), bakesMaps);

        string LineOf(int end) => $"{before.AsSpan(0, Math.Max(0, end)).Count('\n') + 1}:";
    }

    /// <summary>
    /// Takes messages whose locations are final, separated by line breaks. The list has to be
    /// complete and in the order of the output, since the sequences are compared element by
    /// element, but a line that the check repeats is listed once. An empty string can't stand for
    /// silence, because Locate reads the first character of each message. Use ExpectNoMessages for
    /// that.
    /// </summary>
    private void Expect(string file, string messages, bool bakesMaps = false)
    {
        // Completes a message to the form of the output. For Map/Map1.map, "2: size" becomes
        // "Assets/Zorva/Map/Map1.map:2: size" and ": needs" becomes "Assets/Zorva/Map/Map1.map:
        // needs". A message that starts with another path only gets the folder in front, so that
        // path must not start with a digit, or it would be taken for a line number.
        string Locate(string message) => "Assets/Zorva/" + (message[0] == ':' ? file : char.IsAsciiDigit(message[0]) ? file + ":" : "") + message;

        // A broken file also causes errors in the files that refer to it. Ignore those, like the content tool does.
        Assert.Equal(messages.Split('\n').Select(Locate), project.Check(bakesMaps).Where(line => !line.EndsWith(Resources.Unreadable)).Distinct());
    }

    [Theory]
    [InlineData("  crate 18.2 17.2", "   crate 18.2 17.2", "#: is indented below \"dive\", which takes no lines below it: align the two lines")]
    [InlineData("  crate 18.2 17.2", "crate 18.2 17.2", "#: crate: is indented less than the lines around it: align it with them")]
    [InlineData("crate 18.2 17.2", "crate 18.2, 17.2", "#: \"18.2,\" isn't a number: write 18.2")]
    [InlineData("crate 18.2 17.2", "crate 18.2,17.2", "#: \"18.2,17.2\" isn't a number: write 18.2 17.2")]
    [InlineData("both\n  # Narrow", "boht\n  # Narrow", "#: boht: unknown key: did you mean \"both\"?")]
    [InlineData("    victory 20 13 radius 3 team 0\n", "", "2: size: the match \"star_3v3\" needs a \"victory\" for each team, where it delivers its stars")]
    [InlineData("  poison\n", "", "2: size: the match \"last_one\" needs \"poison\", which drives the roles together")]
    [InlineData("    item Star_", "    # item Star_", "LuaScript/Config/Modes/Stars.lua:4: match[id 1]: env_cfg_index: variant 1 of Map/Map1.map spawns no stars, so there are only those that killed roles drop: add lines such as \"item Star_25 20 20 every 90\" to the map")]
    public void Mistakes_in_maps_are_reported(string original, string replacement, string message) => Expect("Map/Map1.map", original, replacement, message, bakesMaps: true);

    /// <summary>
    /// The message belongs to the template that lacks the shape, not to a map. It has no line,
    /// because the edit empties the line that held the shape.
    /// </summary>
    [Fact]
    public void A_template_without_a_mesh_has_no_size_on_a_map() =>
        Expect("Prefab/Environment/Spawn.prefab", "    plane 1.2 1.2", "", ": needs a MeshRenderer with a Mesh, which defines its size on a map", bakesMaps: true);

    [Theory]
    [InlineData("Prefab/Environment/Crate.prefab", "MeshRenderer", "MeshRendrer", "#: unknown component \"MeshRendrer\": did you mean \"MeshRenderer\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "SharedMaterials", "SharedMaterails", "#: MeshRenderer has no field \"SharedMaterails\": did you mean \"SharedMaterials\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "box 1 0,9 1", "#: \"0,9\" isn't a number: write 0.9")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "bix 1 0.9 1", "#: unknown shape \"bix\": did you mean \"box\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "box 1 0.9 1 colour carte", "#: unknown colour \"carte\": did you mean \"crate\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "Solid.mat", "Sollid.mat", "#: Material \"Art/Material/Sollid.mat\" not found: did you mean \"Art/Material/Solid.mat\"?")]
    [InlineData("Prefab/Environment/Crate.prefab", "  Mesh\n", "    Mesh\n", "#: is indented below \"SharedMaterials\", which takes no lines below it: align the two lines")]
    [InlineData("Prefab/Character/Mage.prefab", "object Effect_001", " object Effect_001", "#: the indentation matches no line above")]
    [InlineData("Prefab/Character/Slime.prefab", "Slime.controller", "Slmie.controller", "#: AnimatorController \"Art/Animation/Slmie.controller\" not found: did you mean \"Art/Animation/Slime.controller\"?")]
    [InlineData("Prefab/Character/Slime.prefab", "SkinnedMeshRenderer", "MeshRenderer", "#: MeshRenderer: must be a SkinnedMeshRenderer, or this part doesn't turn transparent in grass or flash when hit")]
    [InlineData("Prefab/Character/Slime.prefab", "Art/Character/Slime/Materials/Slime.mat", "Art/Material/Solid.mat", "#: SharedMaterials: must be the role's own material, Art/Character/Slime/Materials/Slime.mat, or this part doesn't turn transparent in grass or flash when hit")]
    [InlineData("Prefab/Character/Slime.prefab", "object Effect_001", "object Effect_01", ": a role needs an object \"Effect_001\": its name and bars are shown above it")]
    [InlineData("Prefab/Bullet/Bullet_Common_Orb.prefab", "object View", "object Veiw", ": a bullet needs an object \"View\" that contains everything visible")]
    [InlineData("Prefab/Gfx/Sparks.prefab", "  Burst 8", "", "1: ParticleSystem: emits no particles without Burst or Rate")]
    [InlineData("Art/Character/Slime/Materials/Slime.mat", "Role.shader", "Lit.shader", "#: shader: without the property _ShineMultipler, the role doesn't flash when hit: use Shader/Role.shader, or Shader/RoleTransparent.shader for grass")]
    [InlineData("Art/Animation/Attack.clip", "node Body", "node Boddy", "#: node: no template that plays this clip has an object \"Boddy\": did you mean \"Body\"?")]
    [InlineData("Shader/Lit.shader", "_Color = vec4(1);", "_Color = vec4(1)", "Art/Material/Gfx/Spark.mat:2: invalid property \"uniform vec4 _Color = vec4(1)\" in Assets/Zorva/Shader/Lit.shader: it must be a float, int, vec4 or sampler2D, and end with \";\"")]
    public void Mistakes_in_models_are_reported(string file, string original, string replacement, string message) => Expect(file, original, replacement, message);

    [Theory]
    [InlineData("Prefab/Poster.prefab", "at 0,5 1 1", "1: \"0,5\" isn't a number: write 0.5")]
    [InlineData("Prefab/Poster.prefab", "MeshRenderer", "1: MeshRenderer: is invisible without a Mesh")]
    [InlineData("Prefab/Poster.prefab", "Sprite\n  Atlas Art/UI/Plain.atlas\n  SpriteName Tral", "3: SpriteName: the atlas has no sprite \"Tral\": did you mean \"Trail\"?")]
    [InlineData("Art/UI/Twins.atlas", "picture Ann 8 8\n  box 0 0 8 8\npicture Ann 8 8\n  box 0 0 8 8", "3: there are two sprites named \"Ann\": rename one of them")]
    [InlineData("Shader/Glass.shader", "#pragma blend alfa", "1: unknown pragma \"blend alfa\": did you mean \"blend alpha\"?")]
    [InlineData("Shader/Glass.shader", "#pragma queue 3O10", "1: queue must be an integer, not \"3O10\"")]
    [InlineData("Resources/Audio/Ring.mp3", "ID3", "Resources/Audio/Ring.sound: is hidden by Assets/Zorva/Resources/Audio/Ring.mp3, which has the same name: rename one of them")]
    [InlineData("Resources/Audio/Horn.wav", "ID3", ": not a WAV file: export it as WAV with 16 bits (PCM) and 44100 Hz, in mono or stereo")]
    [InlineData("Resources/Audio/Horn.WAV", "ID3", ": not a WAV file: export it as WAV with 16 bits (PCM) and 44100 Hz, in mono or stereo")]
    [InlineData("LuaScript/Config/Roles/Witch.lua", "return {}", ": is never loaded: add require \"Config.Merge\" { \"Roles.Witch\" } to Config/Mods.lua, or delete the file")]
    [InlineData("LuaScript/Config/Mods.lua", "require 'Config.Merge' { 'Roles.Witch' }", "1: module 'Config.Roles.Witch' not found")]
    [InlineData("LuaScript/Play (copy).lua", "return {}", ": no script requires this copy, but players without it can't join your battles: delete it, or move it out of LuaScript")]
    [InlineData("LuaScript/Config - Copy/Items.lua", "return {}", ": no script requires this copy, but players without it can't join your battles: delete it, or move it out of LuaScript")]
    public void Mistakes_in_new_files_are_reported(string file, string text, string message)
    {
        project.Write(file, text);
        // There is no replaced text here, so the messages can't use # and @. The shorter Expect
        // would leave these markers as they are, and the comparison would fail.
        Expect(file, message);
    }

    [Theory]
    [InlineData("Character/Gfx_Mage", "Attack_01", "Atack_01", "#: gfxAnimName: unknown animation \"Atack_01\": did you mean \"Attack_01\"?")]
    [InlineData("Character/Gfx_Mage", "Sparks.prefab", "Spraks.prefab", "#: gfxPrefabPath: Prefab/Gfx/Spraks.prefab not found: did you mean \"Prefab/Gfx/Sparks.prefab\"?")]
    [InlineData("Character/Gfx_Mage", "Gfx/Sparks.prefab", "Common/Mark.prefab", "#: gfxPrefabPath: the template is never loaded: add it to the row \"Mage\" in Config/Effects.lua")]
    [InlineData("Character/Gfx_Mage", "gfxEnable no", "attachType Bone\n      gfxBonePath Figure/Bdoy", "8: gfxBonePath: View/Figure/Bdoy not found: did you mean \"Figure/Body\"?")]
    [InlineData("Bullet/Gfx_Bullet_Common_Orb", "gfxAnimName Fly", "gfxAnimName Flight", "#: gfxAnimName: unknown animation \"Flight\": a bullet has Fly, Trigger, Explode")]
    [InlineData("Bullet/Gfx_Bullet_Common_Orb", "gfxAnimName Fly", "attachType Ground", "#: attachType: Ground isn't supported for bullets: use View or Effect")]
    [InlineData("Bullet/Gfx_Bullet_Common_Orb", "gfxAnimName Fly", "attachType None", "#: attachType: None isn't supported for bullets: use View or Effect")]
    public void Mistakes_in_lists_of_effects_are_reported(string file, string original, string replacement, string message) =>
        Expect($"Prefab/Config/{file}.asset", original, replacement, message);

    /// <summary>
    /// Messages name a row by its id, or by its position counted from 1 if it has none, as in
    /// skills[2]. Wrong units are recognized by implausible values: a speed of 0.23 should be 23
    /// hundredths, and a cd of 5000 frames, at 15 per second, is 333 seconds. One mistake can have
    /// several messages: the wrong role_char breaks the paths of a template and two materials, and
    /// the misspelt require is reported both as a failed load and as an unknown script.
    /// </summary>
    [Theory]
    [InlineData("Effect.HpEffect, value = -110", "Effect.HpEfect, value = -110", "#: Game.EffectType has no member 'HpEfect': did you mean \"HpEffect\"?")]
    [InlineData("\"RoleDamageHP\"", "\"RoleDamageHp\"", "@: passives[id 2101]: events: unknown name \"RoleDamageHp\": did you mean \"RoleDamageHP\"?")]
    [InlineData("speed = 23", "spede = 23", "@: role[id 3]: spede: unknown key: did you mean \"speed\"?")]
    [InlineData("hp_max = 900", "hp_maks = 900", "@: role[id 3]: hp_maks: unknown key: did you mean \"hp_max\"?")]
    [InlineData("\"Attack_02\"", "\"Atack_02\"", "@: skills[id 1302].actions[id 1]: animation: Mage has no animation \"Atack_02\": did you mean \"Attack_02\"?")]
    [InlineData("energy = 2, cd = 180", "energy = 7, cd = 180", "@: skills[id 1303]: energy: the skill costs 7, but Mage has at most 5 (energy_max)")]
    [InlineData("role_char = \"Mage\"", "role_char = \"Mgae\"", "@: skin[id 3]: role_char: Prefab/Character/Mgae.prefab not found: did you mean \"Prefab/Character/Mage.prefab\"?\n@: skin[id 3]: role_char: Art/Character/Mgae/Materials/Mgae.mat not found\n@: skin[id 3]: role_char: Art/Character/Mgae/Materials/Mgae_A.mat not found: did you mean \"Art/Character/Mage/Materials/Mage_A.mat\"?")]
    [InlineData("role_char = \"Mage\"", "role_char = Mage", "#: unknown name Mage: strings need quotes, and variables a \"local\"")]
    [InlineData("State.EffectStunState, ", "State.EffectStunState, gfx = \"Mage_Csat\", ", "@: skills[id 1302].actions[id 1].effects[id 1].states[1]: gfx: unknown effect \"Mage_Csat\": did you mean \"Mage_Cast\"?")]
    [InlineData("id = 1302, ", "", ": skills[2]: an id is required")]
    [InlineData("speed = 23, ", "", "@: role[id 3]: speed: is missing, so the role can't move: write 0 if that is intended")]
    [InlineData("speed = 23, ", "speed = 0.23, ", "@: role[id 3]: speed: is in hundredths of a unit per logic frame: write 23 for 0.23 units")]
    [InlineData("collect_radius = 75,", "", "@: role[id 3]: collect_radius: is missing, so the role can't collect food and stars: write 0 if that is intended")]
    [InlineData("aim_around(250)", "aim_around(2)", "@: skills[id 1302].op: radius: is in hundredths of a unit: write 200 for 2 units")]
    [InlineData("speed = 23, ", "speed = 23, scale = 1.5, ", "@: role[id 3]: scale: is in percent: write 150 for 1.5 times the size")]
    [InlineData("{type = Effect.HpEffect, frame = 3,", "P.jolt, {type = Effect.HpEffect, frame = 3,", "@: skills[id 1303].actions[id 1].effects[2]: must be a table, not a function: add () after its name to call it")]
    [InlineData("frame = 5, states", "frame = 11, states", "@: skills[id 1302].actions[id 1]: effects[id 1]: frame: 11 is after the end of the action, which has the duration 10")]
    [InlineData("cd = 180, hasIcon = false", "cd = 180, hasIcon = true", "@: skills[id 1303]: hasIcon: Art/Texture/Skill/Skill_1303.png not found")]
    [InlineData("{type = Effect.HpEffect, value = -110", "{value = -110", "@: skills[id 1301].actions[id 1].effects[id 1]: type: is required: a Game.EffectType")]
    [InlineData("name_res = \"Orb\"", "name_res = \"Fireball\"", "@: bullets[id 3]: name_res: Prefab/Bullet/Bullet_Common_Fireball.prefab not found\n@: bullets[id 3]: name_res: Prefab/Config/Bullet/Gfx_Bullet_Common_Fireball.asset not found")]
    [InlineData("cd = 14, ", "cd = 14, audio = {name = \"Rnig\"}, ", "@: skills[id 1301]: audio: Audio/Rnig not found: did you mean \"Audio/Ring\"?")]
    [InlineData("cd = 14, ", "cd = 14, audio = {name = \"Drum\"}, ", "@: skills[id 1301]: audio: the game can't play Assets/Zorva/Resources/Audio/Drum.flac: convert it to .ogg, .mp3 or .wav, or rename it if it isn't the sound")]
    [InlineData("cd = 150", "cd = 5000", "@: skills[id 1302]: cd: is in logic frames, 15 per second: 5000 is 333 seconds")]
    [InlineData("  passives = {\n", "  pasives = {\n", ": pasives: unknown key: did you mean \"passives\"?")]
    [InlineData("skin = {id = 3, role_char = \"Mage\"},", "", ": a file with a role also needs a skin")]
    [InlineData("skin = {id = 3, role_char = \"Mage\"},", "skin = {},", ": a file with a role also needs a skin")]
    [InlineData("skin = {id = 3, role_char = \"Mage\"},", "skin = \"Mage\",", ": skin: must be a row with an id, or a list of rows, each in its own braces")]
    [InlineData("skin = {id = 3, ", "skin = {", ": skin: must be a row with an id, or a list of rows, each in its own braces")]
    [InlineData("Config.Pieces", "Config.Peices", "#: module 'Config.Peices' not found\n#: unknown script \"Config.Peices\": did you mean \"Config.Pieces\"?")]
    [InlineData("return {", "while true do P.slow(20, 30) end\nreturn {", "#: infinite loop: look for it here, or in a function that this line calls")]
    public void Mistakes_in_roles_are_reported(string original, string replacement, string message) => Expect("LuaScript/Config/Roles/Mage.lua", original, replacement, message);

    /// <summary>
    /// Messages count teams from 0: with the sizes {2, 4}, team 1 is the second one, and its 4
    /// roles exceed the 3 spawn lines. With two player ids for 3 + 3 roles, the stars of 6 - 2 = 4
    /// roles don't count. Replacing "return {" with "{" is a syntax error, which has a line. With
    /// "local stars = {" the file is valid Lua that returns nothing, so the message can only name
    /// the file.
    /// </summary>
    [Theory]
    [InlineData("Modes/Stars", "env_cfg_index = 1, ", "", "@: match[id 1]: env_cfg_index: is required: the number after \"only\" in Map/Map1.map, or 1 if the map has no \"only\"")]
    [InlineData("Modes/Stars", "env_cfg_index = 1", "env_cfg_index = 3", "@: match[id 1]: env_cfg_index: Map/Map1.map has no variant 3")]
    [InlineData("Modes/Stars", "env_name = \"Map1\"", "env_name = \"Mpa1\"", "@: match[id 1]: env_name: Map/Mpa1.map not found: did you mean \"Map/Map1.map\"?")]
    [InlineData("Modes/Stars", "spLevels = {", "spLevel = {", "@: star_drops[id 1]: spLevel: unknown key: did you mean \"spLevels\"?")]
    [InlineData("Modes/Stars", "return {", "{", "#: unexpected symbol near '{': a \"return\" is missing before it")]
    [InlineData("Modes/Stars", "return {", "local stars = {", ": must return a table: is a \"return\" missing?")]
    [InlineData("Modes/Stars", "star_win_count = 9", "star_win_count = 0", "@: star_mode[id 1]: star_win_count: must be above 0, or no number of stars wins the battle")]
    [InlineData("Modes/Stars", "total_frame = 2700, ", "", "@: match[id 1]: total_frame: must be at least 15 (one second), or the battle ends immediately")]
    [InlineData("Modes/LastOne", "total_frame = 9000, ", "", "@: match[id 2]: total_frame: is 0, so food doesn't respawn and no neutral creatures spawn")]
    [InlineData("Modes/Stars", "team_sizes = {3, 3}", "team_sizes = {2, 4}", "@: match[id 1]: team_sizes: team 1 has 4 roles, but Map/Map1.map has \"spawn\" lines for only 3")]
    [InlineData("Modes/Stars", "team_player_ids = {1, 2, 3, 4, 5, 6}", "team_player_ids = {1, 2}", "@: match[id 1]: team_player_ids: needs an id for each of the 6 roles in team_sizes, or the stars of 4 roles don't count")]
    [InlineData("Modes/Stars", "team_sizes = {3, 3}, team_player_ids = {1, 2, 3, 4, 5, 6}", "team_player_ids = {1, 2}", "@: match[id 1]: team_sizes: a star battle needs two teams, such as {3, 3}\nLuaScript/Play.lua:2: lineUp: has 6 roles, but the match \"star_3v3\" only counts the stars of 2 (team_player_ids)")]
    [InlineData("Modes/Stars", ", hole_speed = 100", "", "@: match[id 1]: hole_speed: must be above 0, or roles never get out of the holes in Map/Map1.map")]
    [InlineData("Items", "\"Food_Berry\"", "\"Food_Bery\"", "@: items[id 101]: name_res: Prefab/Dynamic/Food_Bery.prefab not found: did you mean \"Prefab/Dynamic/Food_Berry.prefab\"?")]
    [InlineData("EveryRole", "{{meta = \"IdCondition\", v1 = \"food\", op = \"==\", v2 = \"101\"}}", "{meta = \"IdCondition\", v1 = \"food\", op = \"==\", v2 = \"101\"}", "@: passives[id 2001].conditions: must be a list of rows, each in its own braces: conditions = {{...}}")]
    [InlineData("Effects", "\"Mage\", prefabs = sparks", "\"Mage\", prefabs = {{name = \"Prefab/Gfx/Spraks.prefab\"}}", ": effects[2]: prefabs: Prefab/Gfx/Spraks.prefab not found: did you mean \"Prefab/Gfx/Sparks.prefab\"?")]
    [InlineData("Effects", "name = \"Mage\"", "name = \"Mgae\"", "Prefab/Config/Character/Gfx_Mage.asset:2: gfxParamList: these effects are never loaded: Config/Effects.lua has no row named \"Mage\": did you mean \"Mgae\"?")]
    [InlineData("Tables", "\"Roles.Mage\"", "\"Roles.Mgae\"", "1: module 'Config.Roles.Mgae' not found")]
    [InlineData("Roles/Slime", "\"RoleDamageHP\"", "\"RoleInitComplete\"", "@: passives[id 2901]: events: RoleInitComplete doesn't start skills of neutral creatures: use RoleGenerateComplete, which occurs when they spawn")]
    public void Mistakes_in_tables_are_reported(string file, string original, string replacement, string message) => Expect($"LuaScript/Config/{file}.lua", original, replacement, message);

    /// <summary>
    /// A lineUp has to fit its match: "1p-2a-3g-1a-2g" has 5 roles, but match 1 needs 3 + 3. Each
    /// role is a number followed by one of five letters, which rules out 3b for its letter and p1
    /// for its order. Makr.png and Mark.png differ in what is wrong: the first doesn't exist, while
    /// the second exists, but outside the folder from which scripts can load files in the players'
    /// client.
    /// </summary>
    [Theory]
    [InlineData("require 'Signals'.on('update', print", "')' expected near '<eof>'")]
    [InlineData("require 'bit' require \"Singals\"", "unknown script \"Singals\": did you mean \"Signals\"?")]
    [InlineData("Signals.on(\"L2C_BattlePanelInit\", print)", "\"L2C_BattlePanelInit\" is an event, not a signal: use Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.L2C_BattlePanelInit, ..., false)")]
    [InlineData("Signals.on(\"RoleDaed\", print)", "unknown signal \"RoleDaed\": did you mean \"RoleDead\"?")]
    [InlineData("return { match = 1, lineUp = \"1p-2a-3g-1a-2g\" }", "lineUp: has 5 roles, but the teams of the match \"star_3v3\" have 6 (team_sizes)")]
    [InlineData("return { match = 1, lineUp = \"1p-2a-3g-1a-2g-3b\" }", "lineUp: invalid role \"3b\": write its number followed by p (the player) or a, g, t or s (a bot)")]
    [InlineData("return { match = 1, lineUp = \"p1-2a-3g-1a-2g-3a\" }", "lineUp: invalid role \"p1\": write its number followed by p (the player) or a, g, t or s (a bot)")]
    [InlineData("return { match = 3, lineUp = \"1p-2a\" }", "match: unknown id 3")]
    [InlineData("return { picture = \"Art/Texture/Makr.png\" }", "file \"Art/Texture/Makr.png\" not found: did you mean \"Art/Texture/Mark.png\"?")]
    [InlineData("return { picture = \"Art/Texture/Mark.png\" }", "players don't have \"Art/Texture/Mark.png\": files that scripts load by path must be in Assets/Zorva/Resources")]
    public void Mistakes_in_scripts_are_reported(string script, string message)
    {
        project.Write("LuaScript/Shop.lua", "local shop\n" + script);
        Expect("LuaScript/Shop.lua", "2: " + message);
    }

    /// <summary>
    /// A script without a return value is only a mistake if another script uses the value, as
    /// Town.lua does by calling a function of it. The message is expected at Shop.lua, where the
    /// return has to be added, not where the value is used. The opposite, a require whose value is
    /// ignored, is among the correct scripts below.
    /// </summary>
    [Fact]
    public void A_script_whose_value_is_used_must_return_it()
    {
        project.Write("LuaScript/Shop.lua", "local Shop = {}");
        project.Write("LuaScript/Town.lua", "require('Shop').open()");
        Expect("LuaScript/Shop.lua", ": must return a table: is a \"return\" missing?");
    }

    /// <summary>Animations of roles start particles, but not animators.</summary>
    [Theory]
    [InlineData("", "MeshRenderer\n  Mesh\n    box 1 1 1", "a ParticleSystem or an Animator")]
    [InlineData("gfxAnimName Idle", "Animator\n  Controller Art/Animation/Role.controller", "a ParticleSystem")]
    public void An_effect_that_never_starts_is_reported(string start, string template, string needed)
    {
        // Without a gfxAnimName, a ParticleSystem or an Animator would start the effect, so the
        // first template has neither. With one, the Animator of the second template isn't enough.
        project.Write("Prefab/Gfx/Light.prefab", template);
        // The new template has to be in the row "Mage", or the check would report that it's never
        // loaded. This list no longer contains Sparks.prefab, so the list of effects, which refers
        // to it, has to be replaced as a whole too.
        project.Replace("LuaScript/Config/Effects.lua", "\"Mage\", prefabs = sparks", "\"Mage\", prefabs = {{name = \"Prefab/Gfx/Light.prefab\"}}");
        project.Write("Prefab/Config/Character/Gfx_Mage.asset", $"Game.GfxScriptObject\n  gfxParamList\n    -\n      gfxName Light\n      gfxPrefabPath Prefab/Gfx/Light.prefab\n      gfxEnable no\n      {start}");
        Expect("Prefab/Config/Character/Gfx_Mage.asset", $"5: gfxPrefabPath: the effect never starts: the template's root object needs {needed}");
    }

    /// <summary>Removes a file from the list in Tables.lua. Each of these files defines something that a table or map refers to.</summary>
    [Theory]
    [InlineData("EveryRole", "passives: unknown id 2001")]
    [InlineData("Roles.Slime", "item: unknown item \"Slime\"")]
    public void A_file_that_is_never_loaded_is_reported_together_with_the_errors_that_this_causes(string file, string error)
    {
        // Removes the name with its quotes and comma, so the Lua list stays valid. The file itself
        // still exists, but nothing loads it.
        project.Replace("LuaScript/Config/Tables.lua", $"\"{file}\",", "");
        // Calls Check directly, because Expect would require the full list of errors that follow
        // from the missing rows.
        string[] lines = project.Check(bakesMaps: true);
        // Compares only the end of the line, so the test doesn't depend on the file and line of
        // the broken reference.
        Assert.Contains(lines, line => line.EndsWith(error));
        // The cause is expected as the last message, after the errors that it leads to. Dots in
        // the name become folders in the path but stay in the advice: Roles.Slime is the file
        // Config/Roles/Slime.lua, and is added as "Roles.Slime".
        Assert.Equal($"Assets/Zorva/LuaScript/Config/{file.Replace('.', '/')}.lua: is never loaded: add require \"Config.Merge\" {{ \"{file}\" }} to Config/Mods.lua, or delete the file", lines[^1]);
    }

    /// <summary>
    /// The tests of mistakes build on this one. They compare complete lists, so a message that the
    /// unchanged project causes would appear in them as well. If many of them fail together, look
    /// here first.
    /// </summary>
    [Fact]
    public void The_small_project_passes_all_checks() => project.ExpectNoMessages(bakesMaps: true);

    /// <summary>
    /// The map line has a single tab, a tab followed by a space, and a tab at its end. So several
    /// blanks in a row have to count as one separator, and blanks at the end must not produce an
    /// empty word.
    /// </summary>
    [Theory]
    [InlineData("Map/Map1.map", "crate 18.2 17.2", "crate\t18.2\t 17.2\t")]
    [InlineData("Prefab/Environment/Crate.prefab", "box 1 0.9 1", "box\t1 0.9\t1")]
    public void Tabs_can_separate_the_words_of_a_line(string file, string original, string replacement)
    {
        project.Replace(file, original, replacement);
        project.ExpectNoMessages(bakesMaps: true);
    }

    [Fact]
    public void A_skill_can_contain_the_same_effect_several_times()
    {
        // The variable has to be declared before the returned table that uses it. P.jolt is called
        // just once, so there is only one effect table.
        project.Replace("LuaScript/Config/Roles/Mage.lua", "return {", "local jolt = P.jolt(4)\nreturn {");
        // Both entries refer to the same Lua table, not to copies of it. Code that remembers
        // visited tables, or stores something in them such as a position, has to cope with meeting
        // one twice in a list.
        project.Replace("LuaScript/Config/Roles/Mage.lua", "{type = Effect.AddStateEffect, frame = 5,", "jolt, jolt, {type = Effect.AddStateEffect, frame = 5,");
        project.ExpectNoMessages();
    }

    /// <summary>
    /// These scripts come close to mistakes that other tests expect to be reported. A signal may be
    /// sent under a name that is put together at run time: 'Role' .. 'Died' makes RoleDied a known
    /// signal, although no call of send contains the whole name. A comment with "Read by:" and a
    /// require is enough to justify a file whose name looks like a copy. Code inside comments is
    /// ignored, and a script may require itself.
    /// </summary>
    [Theory]
    [InlineData("UI/MainMenu (copy)", "return {}")]
    [InlineData("Levels/Level 2", "-- Read by: require(\"Levels.Level \" .. number)")]
    [InlineData("Play (night)", "-- Read by: require \"Play (night)\"")]
    [InlineData("Shop", "local function tell(name) Signals.send(name) end Signals.on('ShopOpened', print) tell 'ShopOpened'")]
    [InlineData("Shop", "local DEAD = 'RoleDied' Signals.on('RoleDied', print) Signals.send(DEAD)")]
    [InlineData("Shop", "for _, name in ipairs { 'Died', 'Won' } do Signals.send('Role' .. name) end Signals.on('RoleDied', print)")]
    [InlineData("Shop", "local told = { RoleKillComplete = 1 } for name in pairs(told) do Signals.send(name) end Signals.on('RoleKillComplete', print)")]
    [InlineData("Shop", "local new, clear = require 'table.new', require('table.clear')")]
    [InlineData("Shop", "local Menu, prices = require \"UI/MainMenu\", require 'Config.Prices'")]
    [InlineData("Shop", "local prices = require('Config/' .. 'Prices')")]
    [InlineData("Shop", "local prices = require 'Config.Prices' if prices.sword then return { 5 } else return {} end")]
    [InlineData("Shop", "local shop = require 'Shop' print(shop.sword) if math.random() > 2 then return { 5 } else return {} end")]
    [InlineData("Shop", "require 'Shop' print('return nothing')")]
    [InlineData("Shop", "local shop = require 'Shop' print(shop.sword) module 'Shop'")]
    [InlineData("Shop", "local _, shop = 5, require 'Shop' assert(require 'Shop')")]
    [InlineData("Shop", "--[[ Before:\nrequire 'UI.OldShop'\nSignals.on('RoleDaed', print)\n]] -- require 'Nothing'")]
    [InlineData("Shop", "local sum = load('return a.b') local item = { picture = 'Sword.png' }")]
    [InlineData("Shop", "local ENTRIES = { { text = 'Sword {new}' }, { ['run'] = print } }")]
    public void Correct_scripts_cause_no_warnings(string name, string script)
    {
        project.Write($"LuaScript/{name}.lua", script);
        // Scripts that require Config.Prices, whether as one string or joined from two, need this
        // file, or the module wouldn't be found. The others don't get it, so they are tested
        // without a table that nothing uses.
        if (script.Contains("Prices")) project.Write("LuaScript/Config/Prices.lua", "return { sword = 5 }");
        project.ExpectNoMessages();
    }

    /// <summary>
    /// Every file is changed here, so the test uses a project of its own instead of the shared one.
    /// </summary>
    [Fact]
    public void Backup_and_lock_files_of_text_editors_are_ignored()
    {
        using ContentProject edited = new();
        // GetFiles returns the complete array before the loop starts, so the backups and links
        // that the loop creates aren't visited themselves.
        foreach (string file in Directory.GetFiles(edited.Root, "*", SearchOption.AllDirectories))
        {
            // Puts the three bytes of the UTF-8 byte order mark in front of the content, as some
            // editors do. Whatever reads these files has to skip them.
            File.WriteAllBytes(file, [.. Encoding.UTF8.Preamble, .. File.ReadAllBytes(file)]);
            // This text isn't valid content, so reading a file such as Mage.lua~ instead of
            // ignoring it should cause a message.
            File.WriteAllText(file + "~", "as it was before {");
            // Some editors lock unsaved files with a dangling symbolic link.
            File.CreateSymbolicLink($"{Path.GetDirectoryName(file)}/.#{Path.GetFileName(file)}", "ann@home.4711");
        }
        // Silence now means that the marks were skipped and that neither the backups nor the links
        // were read. Opening one of the links would fail, because its target doesn't exist.
        edited.ExpectNoMessages(bakesMaps: true);
    }
}
