using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

/// <summary>Tidies the saves each time the game is entered.</summary>
public sealed class SaveLevelsPostLoadInit(SaveLevelsMigrationClearProcessor levelsMigrationClearProcessor) : IPreLoadInit
{
    public int Order => -11;

    public void PostLoadInit() => levelsMigrationClearProcessor.TryClearCompletedLevels();
}
