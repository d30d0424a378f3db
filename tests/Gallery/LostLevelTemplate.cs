/*
 * Stages a lost level. Play opens it, sets the lives to 4, waits 0.4 seconds, empties the counter
 * and then asks the endgame controller to end the game on the opened field.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Player;

namespace Zarnock.Gallery;

/// <summary>A level whose last mistake was just made, and what the player is asked then.</summary>
sealed class LostLevelPage : LevelScreen
{
    [Inject] EnergyController Lives { get; set; } = null!;
    [Inject] BaseEndgameController EndgameController { get; set; } = null!;

    protected override void OnStart() => Play().Forget();

    async Task Play()
    {
        await Open(Level("I wind the harbour clock each evening, and each morning the sea has set it to its own time.", given: "ea"));
        Lives.DebugSetLife(4);
        await Wait.Seconds(0.4);
        // Adding the negated count brings any count to zero: 3 becomes 3 - 3.
        Counter.CurrentFieldCounter!.AddCount(-Counter.CurrentCount);
        EndgameController.TryToEndGame(Field);
    }
}

sealed class LostLevelTemplate : LevelScreenTemplate<LostLevelPage>;
