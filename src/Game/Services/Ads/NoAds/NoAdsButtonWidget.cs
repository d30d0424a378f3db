/*
 * Writes the length of the offer on its button, and does so again when Terms.Changed calls back,
 * which it listens to only between OnEnabled and OnDisabled.
 */
using Halvane;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Services;

/// <summary>A button that can tell for how many days the offer is.</summary>
public sealed class NoAdsButtonWidget : MenuOfferItemWidget
{
    internal Glyphora? m_limitText;

    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Terms.Changed.Add(UpdateLimit);
        UpdateLimit();
    }

    protected override void OnDisabled()
    {
        Terms.Changed.Remove(UpdateLimit);
        base.OnDisabled();
    }

    /// <summary>
    /// An offer for good leaves the label empty, and a button without a label is passed over.
    /// </summary>
    void UpdateLimit() => m_limitText?.SetText(NoAdsProvider.IsInfinityNoAds ? "" : NoAdsProvider.GetDurationText());
}
