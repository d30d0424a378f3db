namespace Zarnock.Game.App;

/// <summary>Tells how many levels the player has completed.</summary>
public interface ICompletedLevelsCountProvider
{
    int GetCompletedLevelsCount();
}

/// <summary>Counts over all bundles, each level of a bundle once.</summary>
sealed class CompletedLevelsCountProvider(User user) : ICompletedLevelsCountProvider
{
    public int GetCompletedLevelsCount() => user.Data.LevelsData.BundlesProgress.Values.Sum(bundle => bundle.CompletedLevels.Distinct().Count());
}
