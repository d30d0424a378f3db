/*
 * Brings an interstitial on the screen, either directly or behind a covering panel, and reports
 * its end to the caller. InterstitialBehaviourFactory chooses the way, and both ways end in Show,
 * which turns closing, failure and refusal into a single callback. AdsBlindPanelTemplate builds
 * the cover, which fades in above the game.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Services;

/// <summary>How an interstitial comes on the screen. Settings hold the numbers.</summary>
public enum EInterstitialBehaviour
{
    Default = 0,
    /// <summary>The screen is covered first.</summary>
    BlindPanel = 1,
}

public interface IInterstitialBehaviour
{
    /// <param name="onClosed">Called once, whether it was shown, has failed or was refused.</param>
    void ShowInterstitial(EInterstitialBehaviour behaviour, string placement, string cooldownId, Action? onClosed);
}

sealed class InterstitialBehaviourFactory(IAds ads, UIManager uiManager, INoAdsProcessor noAdsProcessor) : IInterstitialBehaviour
{
    public void ShowInterstitial(EInterstitialBehaviour behaviour, string placement, string cooldownId, Action? onClosed)
    {
        // Numbers unknown to the enum are shown plainly as well. With the cover, the advertisement
        // waits until the panel has arrived, and the panel is hidden before onClosed runs.
        if (behaviour != EInterstitialBehaviour.BlindPanel) Show(placement, cooldownId, onClosed);
        else if (noAdsProcessor.NoAds) onClosed?.Invoke();
        else uiManager.ShowPanel<AdsBlindPanel>().Completed += (_, _) => Show(placement, cooldownId, (() => uiManager.HidePanel<AdsBlindPanel>()) + onClosed);
    }

    void Show(string placement, string cooldownId, Action? onClosed)
    {
        if (!ads.ShowInterstitial(Close, _ => Close(), placement, cooldownId)) Close();

        // The exchange empties onClosed as it reads it, so a second report, such as a failure
        // followed by a false result, finds null and does nothing.
        void Close() => Interlocked.Exchange(ref onClosed, null)?.Invoke();
    }
}

/// <summary>Plain paper between the game and an interstitial.</summary>
public sealed class AdsBlindPanel : UIPanelAnimated;

sealed class AdsBlindPanelTemplate : Template<AdsBlindPanel>
{
    protected override Node Build(AdsBlindPanel panel)
    {
        (panel.m_layerOrder, panel.m_panelAnimation) = (Kit.CoverOrder, new UIAnimationAlpha(Kit.ArriveTime));
        return new("AdsBlindPanel", rect: UiRect.Fill()) { panel, new CanvasGroup(), new Shape { Color = Kit.Paper }, new WindowGround() };
    }
}
