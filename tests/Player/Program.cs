using System.Globalization;
using Zarnock.Engine;
using Zarnock.Player;

// Plays the campaign by itself, and writes a picture of every screen it comes to.
if (args is not [var folder, var pictures, .. var rest])
{
    Console.Error.WriteLine("Usage: Player SAVES PICTURES [LEVELS]");
    return 2;
}
var levels = rest is [var number] ? int.Parse(number, CultureInfo.InvariantCulture) : 1;
Log.Written += Log.ToConsole;
using var game = new PlayedGame(Path.GetFullPath(folder), new Vector2Int(540, 1166));
game.WaitForMenu();
game.Wait(2);
for (var level = 1; level <= levels; level++)
{
    Save("menu");
    game.StartLevel();
    game.Wait(1);
    Save("begun");
    game.TapWrongLetter();
    game.Wait(0.3);
    Save("wrong");
    for (var i = 0; i < 4; i++) game.TapRightLetter();
    game.Wait(0.2);
    Save("played");
    game.SolveLevel();
    game.Wait(2);
    Save("won");
    game.GoOn();

    void Save(string name) => game.TakePicture().Save(Path.Combine(pictures, $"{level}-{name}.png"));
}
return game.Errors.Count;
