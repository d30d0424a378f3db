/*
 * Gives out the first hints after loading; a stored count of 0 or more stays untouched.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Play.Hints;

public sealed class HintInitializer(HintStorageModel storageModel, HintConfig config) : IPreLoadInit
{
    public int Order => 0;

    public void PostLoadInit() => storageModel.InitializeStartHints(config.StartHintCount);
}
