using Zarnock.Engine.Assets;
using Zarnock.Saver;

// Tells what the last run left, then saves on and on, and after each save tells its number. It does not end by itself.
Folders.Root = args[0];
using var game = new SavingGame(TimeProvider.System);
var step = game.Records.Min(record => record.Step);
Console.WriteLine(game.IsLoaded && game.Records.All(record => record.IsWhole) ? step : -1);
game.Host.Run(async () =>
{
    while (true)
    {
        await game.Save(++step);
        Console.WriteLine(step);
    }
}, frameLimit: int.MaxValue);
