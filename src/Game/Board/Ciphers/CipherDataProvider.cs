using Zarnock.Game.Flow;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Board;

/// <summary>Knows which pictures the present level shows in place of numbers.</summary>
public sealed class CipherDataProvider(
    MonthlyEventLevelsConfig monthlyEventLevelsConfig, LevelModeProvider levelModeProvider, MonthlyLevelBundleProvider monthlyLevelBundleProvider)
{
    /// <summary>Empty for plain numbers.</summary>
    public string GetCipherId()
    {
        if (levelModeProvider.GetCurrentLevelMode() != ELevelMode.MonthlyEvent) return "";
        var bundleId = monthlyLevelBundleProvider.GetCurrentBundleId();
        return monthlyEventLevelsConfig.Bundles.Find(bundle => bundle.BundleId == bundleId)?.ChipherId ?? "";
    }
}
