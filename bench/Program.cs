using BenchmarkDotNet.Running;

switch (args)
{
    case ["drawing"]: DrawingRace.Run(); break;
    case ["drawing-game"]: DrawingRace.RunGame(); break;
    case ["drawing-bare"]: DrawingRace.RunBare(); break;
    case ["battles", ..]: BattleSeries.Run(args[1..]); break;
    case ["recording"]: RecordingRace.Run(); break;
    case ["start"]: StartRace.Run(); break;
    case ["start-window"]: StartRace.RunWindow(); break;
    case ["net"]: NetRace.Run(); break;
    case ["net-rubbish"]: NetRace.RunRubbish(); break;
    case ["net-attack", ..]: NetAttack.Run(args[1..]); break;
    case ["tools"]: ToolsRace.Run(); break;
    case ["arena"]: ArenaPicture.Run(); break;
    case ["arena-game"]: ArenaPicture.RunGame(); break;
    case ["film", ..]: SkillFilm.Run(args[1..]); break;
    case ["film-unseen", ..]: SkillFilm.RunGame(args[1..], isSeen: false); break;
    case ["film-game", ..]: SkillFilm.RunGame(args[1..], isSeen: true); break;
    case ["battle", ..]: BattlePicture.Run(args[1..]); break;
    case ["battle-game", ..]: BattlePicture.RunGame(args[1..]); break;
    case ["battle-unseen", ..]: BattlePicture.RunUnseen(args[1..]); break;
    case ["picture", var file, .. var moment]: BattleMoment.Run(file, string.Join(' ', moment)); break;
    case ["picture-game", var file, var seed, var frame]: BattleMoment.RunGame(file, seed, int.Parse(frame)); break;
    default: BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args); break;
}
