using System.Numerics;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Rewards;

public enum RewardGrantState
{
    Due,
    Granted,
    /// <summary>It named nothing that could be given.</summary>
    Refused,
}

/// <summary>Shows one reward until the player has got it.</summary>
public abstract class BaseRewardItemWidget : PoolableItem
{
    public const float Width = 280, Height = 330;

    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Node m_scaleRoot = null!;
    internal float m_showDuration = 0.3f, m_hideDuration = 0.2f;
    internal TweenEase m_showEase = TweenEase.OutBack, m_hideEase = TweenEase.OutSine;

    readonly Subject<Unit> m_eventCollectStart = new();
    bool m_isShown;

    public RewardData RewardData { get; private set; } = new();
    public RewardGrantState GrantState { get; internal set; }

    /// <summary>The reward leaves for where it belongs.</summary>
    public Observable<Unit> EventCollectStart => m_eventCollectStart;

    /// <summary>Where its things start to fly.</summary>
    public virtual Node Tag => Node;

    /// <summary>Does not show it yet.</summary>
    public virtual void Initialize(RewardData reward)
    {
        (RewardData, GrantState) = (reward, RewardGrantState.Due);
        (m_isShown, m_canvasGroup.Alpha) = (false, 0);
    }

    /// <param name="callback">Called at the end of the movement, if there is one.</param>
    public virtual void ShowWidget(bool instant = false, Action? callback = null)
    {
        if (m_isShown) return;
        m_isShown = true;
        Tweens.Kill(this);
        if (instant)
        {
            m_canvasGroup.Alpha = 1;
            m_scaleRoot.LocalScale = Vector3.One;
            return;
        }
        m_scaleRoot.LocalScale = Vector3.Zero;
        new Sequence(this)
            .Append(m_scaleRoot.ScaleTo(Vector3.One, m_showDuration).SetEase(m_showEase))
            .Join(m_canvasGroup.FadeTo(1, m_showDuration).SetEase(m_showEase))
            .OnComplete(() => callback?.Invoke());
    }

    /// <param name="callback">Called at the end of the movement, if there is one.</param>
    public virtual void HideWidget(bool instant = false, Action? callback = null)
    {
        if (!m_isShown) return;
        m_isShown = false;
        Tweens.Kill(this);
        if (instant)
        {
            m_canvasGroup.Alpha = 0;
            m_scaleRoot.LocalScale = Vector3.Zero;
            return;
        }
        new Sequence(this).Append(m_canvasGroup.FadeTo(0, m_hideDuration).SetEase(m_hideEase)).OnComplete(() => callback?.Invoke());
    }

    public virtual void StartCollect()
    {
        HideWidget();
        m_eventCollectStart.OnNext(Unit.Default);
    }

    protected override void OnHide()
    {
        Tweens.Kill(this);
        base.OnHide();
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
