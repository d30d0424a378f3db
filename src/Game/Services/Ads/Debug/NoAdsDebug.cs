/*
 * Edits the stored debug values for the offer to remove advertisements. Each setter assigns into
 * the storage object and passes through Keep, which saves the model and then announces the change.
 * The page has no copy of its own, so what it shows is what is stored.
 */
using System.ComponentModel;
using System.Runtime.CompilerServices;
using Zarnock.Engine.Composition;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Another offer than the remote settings make. The group changes with the next start.</summary>
sealed class NoAdsDebug : BaseModuleDebug
{
    const string CategoryName = "No ADS";

    [Inject] readonly NoAdsStorageModel m_storageModel = null!;

    [Category(CategoryName), DisplayName("Use Debug Values"), Sort(-5)]
    public bool UseDebugValues { get => Values.UseDebugValues; set => Keep(Values.UseDebugValues = value); }

    [Category(CategoryName), DisplayName("Enable Popup"), Sort(-4)]
    public bool IsPopupsEnabled { get => Values.IsEnablePopups; set => Keep(Values.IsEnablePopups = value); }

    [Category(CategoryName), DisplayName("Infinity Subscription"), Sort(-3)]
    public bool IsNoAdsInfinity { get => Values.IsInfinityNoAds; set => Keep(Values.IsInfinityNoAds = value); }

    [Category(CategoryName), DisplayName("Reshow Popup"), Sort(-2)]
    public bool IsReshowEnabled { get => Values.IsEnableReshow; set => Keep(Values.IsEnableReshow = value); }

    [Category(CategoryName), DisplayName("Reshow Levels Cooldown"), Sort(-1)]
    public int ReshowCooldown { get => Values.ReshowLevelsCooldown; set => Keep(Values.ReshowLevelsCooldown = value); }

    /// <summary>
    /// Returns the stored object itself, so assigning to its properties changes what Save writes.
    /// </summary>
    NoAdsDebugStorage Values => m_storageModel.Data.NoAdsDebugStorage;

    /// <summary>
    /// The first parameter exists so that the assignment can stand in the call and runs before the
    /// save. The name comes from the calling setter, for instance ReshowCooldown, not the stored
    /// ReshowLevelsCooldown.
    /// </summary>
    void Keep<T>(T _, [CallerMemberName] string? name = null)
    {
        m_storageModel.Save();
        OnPropertyChanged(name);
    }
}
