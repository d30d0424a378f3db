using Zarnock.Engine.Tasks;
using Zarnock.Game.Board;

namespace Zarnock.Game.DebugTools;

/// <summary>Has the board laid out in another size, and back.</summary>
public sealed class ChangeFieldSizeAutoTest(FieldSizeController fieldSizeController, FieldParametersProvider fieldParametersProvider) : BaseAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        var size = fieldSizeController.GetCurrentSizeId();
        var others = fieldParametersProvider.GetSymbolsConfig().FindAll(config => config.Id != size);
        if (others.Count == 0) return Report(true, "Config has only one size.");

        await Wait.Seconds(0.5, token);
        fieldSizeController.SelectFieldSize(others[Random.Shared.Next(others.Count)].Id);
        // Whoever stops the run now gets the size back all the same.
        await Wait.Seconds(1.5);
        fieldSizeController.SelectFieldSize(size);
        await Wait.Seconds(1, token);
        return Report(true, "Change field size.");
    }
}
