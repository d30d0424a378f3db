using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>The scenes of the game. The first brings up the program; all that is played happens in the other, in modules and panels.</summary>
public static class GameScenes
{
    public const string Start = "Start", Game = "Game";

    internal static void Define()
    {
        Scene.Define(Start, static () => [new CoreLoaderTemplate().Create().Node]);
        Scene.Define(Game, static () => []);
    }
}
