using System.Diagnostics.CodeAnalysis;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

/// <summary>
/// Shows what a product brings, with a burst of sparks, and goes. Whoever makes the panel's data gives the rewards by it, so that they are the
/// player's before anything is seen. An end of advertisements is nothing that could be shown, and is given elsewhere.
/// </summary>
public abstract class BaseInAppRewardPanel<T> : UiPanelAnimated<T> where T : UIPanelData
{
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal ParticleSystem m_confettiParticles = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        if (Data is not null) Spawn(Data);
        if (!m_rewardWidget.Items.Any())
        {
            Close();
            return;
        }
        m_rewardWidget.MarkGranted();
        m_confettiParticles.Play();
        m_rewardWidget.PlayRewardAnimation(Close);
    }

    internal Node Build()
    {
        m_layerOrder = RewardLayers.Rewards;
        return new(GetType().Name, rect: UiRect.Fill()) { this, RewardTemplates.Cards(UiRect.Box(0, 0), out m_rewardWidget), RewardTemplates.Sparks(out m_confettiParticles) };
    }

    protected abstract void Spawn(T data);

    protected virtual void Close() => InvokeHidePanel();

    protected static bool CanShow([NotNullWhen(true)] RewardData? reward) => reward is { RewardType: not RewardType.NoAds };
}
