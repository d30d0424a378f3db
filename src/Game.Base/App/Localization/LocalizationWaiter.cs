namespace Zarnock.Game.App;

/// <summary>Chooses the language before the first text of the game is read.</summary>
sealed class LocalizationWaiter(ILocalizationProvider provider) : AbstractWaiter
{
    public override int Order => -63;

    public override async Task<bool> Execute(CancellationToken token)
    {
        await provider.Initialize(token);
        return true;
    }
}
