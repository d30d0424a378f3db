using System.Globalization;
using Zarnock.Engine;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Player;

// Plays the campaign by itself. With a folder for pictures it writes one of every screen it comes to. With "stay" it wins a level, enters a
// few letters of the next, tells what the board shows by then, and plays on no more: whoever started it may end it there.
// With "monkey" it does so many things at random in the bare campaign, and tells the first that goes wrong; with "roam" the same in the
// whole game. With "reflected" it tries all records, settings and templates. With "diary" it plays the shipped game up to a level by Enter and the
// right letters, and tells what a player meets on the way. With "evening" it plays so many levels in a window, and tells what memory the game takes.
// With "readme" it draws the pictures of the README into a folder.
if (args is not [var folder, var pictures, .. var rest])
{
    Console.Error.WriteLine("Usage: Player SAVES PICTURES [LEVELS], Player SAVES stay, Player SAVES reflected, Player SAVES evening LEVELS, "
        + "Player FOLDER readme, Player SAVES diary LEVEL [PICTURES], or Player SAVES monkey|roam SEED LEVEL DEEDS");
    return 2;
}
folder = Path.GetFullPath(folder);
if (pictures == "stay")
{
    using var stayed = new PlayedGame(folder);
    stayed.WaitForMenu();
    stayed.StartLevel();
    stayed.SolveLevel();
    stayed.GoOn();
    stayed.StartLevel();
    for (var i = 0; i < 4; i++) stayed.TapRightLetter();
    stayed.Wait(0.5);
    Console.WriteLine(stayed.BoardText);
    while (true) stayed.Wait(1);
}
if (pictures == "readme") return ReadmePictures.Draw(folder);
if (pictures == "reflected")
{
    using var started = new PlayedGame(folder, features: PlayedGame.AllFeatures);
    started.WaitForMenu();
    var faults = Reflected.FindFaults(started, out var count).Concat(started.Errors).ToList();
    faults.ForEach(Console.Error.WriteLine);
    Console.WriteLine($"{faults.Count} faults in {count} records, settings and templates");
    return Math.Min(faults.Count, 1);
}
if (pictures is "monkey" or "roam" && Array.ConvertAll(rest, int.Parse) is [var seed, var first, var deeds])
{
    Log.Written += entry =>
    {
        if (entry.Severity is LogSeverity.Error or LogSeverity.Exception) Log.ToConsole(entry);
    };
    using var monkey = new Monkey(folder, seed, first, hasAllFeatures: pictures == "roam");
    monkey.Play(deeds);
    Console.WriteLine(string.Join(", ", monkey.Counts.Select(count => $"{count.Key} {count.Value}")));
    return 0;
}

if (pictures == "diary" && rest is [var last, .. var folders])
{
    var today = new ManualClock(TimeProvider.System.GetUtcNow());
    using var played = new PlayedGame(folder, folders.Length > 0 ? new Vector2Int(540, 1166) : null, today, PlayedGame.AllFeatures);
    new Diary(played, Console.Out, folders.FirstOrDefault()).Play(int.Parse(last, CultureInfo.InvariantCulture));
    return played.Errors.Count;
}

if (pictures == "evening" && rest is [var evening])
{
    var clock = new HurriedClock();
    using var played = new PlayedGame(folder, clock: clock, features: PlayedGame.AllFeatures, platform: new DesktopPlatform("Zarnock", new(1080, 2332)))
    {
        FramesPerSecond = Evening.FramesPerSecond,
    };
    new Evening(played, clock, Console.Out).Play(int.Parse(evening, CultureInfo.InvariantCulture));
    return played.Errors.Count;
}

var levels = rest is [var number] ? int.Parse(number, CultureInfo.InvariantCulture) : 1;
Log.Written += Log.ToConsole;
using var game = new PlayedGame(folder, new Vector2Int(540, 1166), features: PlayedGame.AllFeatures);
game.Wait(1.5);
Save("0-loading");
game.WaitForMenu();
game.Wait(1);
Save("0-menu");
for (var level = 1; level <= levels; level++)
{
    game.StartLevel();
    game.Wait(1);
    Save($"{level}-begun");
    game.TapWrongLetter();
    game.Wait(0.3);
    Save($"{level}-wrong");
    for (var i = 0; i < 4; i++) game.TapRightLetter();
    game.Wait(0.2);
    Save($"{level}-played");
    if (level > 1)
    {
        game.LoseLevel();
        game.Wait(1);
        Save($"{level}-lost");
        game.Revive();
        game.Wait(1);
        Save($"{level}-revived");
    }
    game.SolveLevel();
    game.Wait(2);
    Save($"{level}-won");
    game.GoOn();
    game.Wait(1);
    Save($"{level}-menu");
}
return game.Errors.Count;

void Save(string name) => game.TakePicture().Save(Path.Combine(pictures, $"{name}.png"));
