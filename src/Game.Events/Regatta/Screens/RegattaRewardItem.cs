using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Regatta;

/// <summary>The chest of a winning place. A tap shows for a while what is in it.</summary>
public sealed class RegattaRewardItem : UiComponent
{
    const float ShowingDuration = 3;

    [Wired] internal UIButtonWidget m_button = null!;
    [Wired] internal Node m_infoRoot = null!, m_chest = null!, m_wonMark = null!;
    [Wired] internal Image m_chestImage = null!;
    [Wired] internal RewardWidget m_rewardWidget = null!;
    [Wired] internal ParticleSystem m_userWinFX = null!;

    [Inject] RegattaProvider Provider { get; set; } = null!;

    public void Initialize(int place, bool isSurprise)
    {
        (Node.ActiveSelf, m_button.Interactable) = (place <= Provider.GetCountWinningPlaces(), !isSurprise);
        m_chestImage.Sprite = Resources.Load<Sprite>(RegattaKit.Prize(place));
        if (!Node.ActiveSelf || isSurprise) return;

        m_rewardWidget.SpawnRewards(Provider.GetRewards(place));
        m_rewardWidget.ShowAllRewards();
    }

    /// <summary>A second tap closes it, and so does one on another chest.</summary>
    public void ToggleInfo(bool isTapped)
    {
        Tweens.Kill(this);
        if (!(m_infoRoot.ActiveSelf = isTapped && !m_infoRoot.ActiveSelf)) return;

        new Sequence(this).Append(m_infoRoot.DOScale(Kit.PopIn(), reset: true)).AppendPause(ShowingDuration)
            .Append(m_infoRoot.DOScale(Kit.PopOut())).Append(() => m_infoRoot.ActiveSelf = false);
    }

    public void SetWinState() => (m_button.Interactable, m_infoRoot.ActiveSelf, m_chest.ActiveSelf, m_wonMark.ActiveSelf) = (false, false, false, true);

    public void PlayWinAnimation(bool isUser)
    {
        if (!Node.ActiveSelf) return;

        SetWinState();
        m_wonMark.DOScale(Kit.PopIn(), reset: true);
        if (isUser) m_userWinFX.Play();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
