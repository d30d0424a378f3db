/*
 * Opens one level whose marked-up sentence brings locks, blots, fog, blocks and a coloured word
 * together, so one picture covers them all.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Player;

namespace Zarnock.Gallery;

/// <summary>Everything that can lie on a board.</summary>
sealed class MechanicsPage : LevelScreen
{
    protected override void OnStart() => Open(Level(
        "A <hs>kettle</hs> sings <block n=3>only</block> to <lock set=[26-2][31-1]>those who</lock> wait <blots n=3>near the stove</blots> "
        + "<fog p=100 w=[3]>for</fog> <color c=D8574A>tea</color>.", given: "es")).Forget();
}

sealed class MechanicsTemplate : LevelScreenTemplate<MechanicsPage>;
