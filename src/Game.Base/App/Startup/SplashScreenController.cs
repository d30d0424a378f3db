using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.App;

/// <summary>
/// The first thing to be seen: a short animation, which lasts as long as it is told to. Whoever comes back has seen it, and watches no longer
/// than the game takes to load: what is left then is over in a moment, and the menu answers meanwhile.
/// </summary>
public sealed class SplashScreenController : UiComponent
{
    /// <summary>The state in which nothing plays.</summary>
    internal const string Idle = "default";
    internal const string ShowTrigger = "show";

    const string SeenKey = "SplashSeen";

    [Wired] internal Animator m_animator = null!;
    [Wired] internal CanvasGroup m_group = null!;
    /// <summary>Seconds. The animation itself is made for one.</summary>
    internal float m_screenTime = 2.5f, m_timeWhenSeen = 0.9f, m_timeWhenReady = 0.25f;

    bool m_wasSeen;

    public bool IsShow { get; private set; }

    /// <summary>Nothing behind it can be seen.</summary>
    public bool CoversAll => IsShow && m_group.Alpha == 1;

    public void Initialize()
    {
        Node.ActiveSelf = true;
        m_wasSeen = Preferences.Has(SeenKey);
        m_animator.Speed = 1 / (m_wasSeen ? m_timeWhenSeen : m_screenTime);
        Preferences.SetInt(SeenKey, 1);
        m_animator.SetTrigger(ShowTrigger);
        // Into its first state and on to the animation: the first picture already shows how that begins.
        m_animator.Advance(0);
        m_animator.Advance(0);
        IsShow = true;
    }

    /// <summary>The game behind it is ready.</summary>
    public void MakeWay()
    {
        if (!m_wasSeen) return;
        m_group.BlocksRaycasts = false;
        m_animator.Speed = 1 / m_timeWhenReady;
    }

    public void DeInitialize() => Node.ActiveSelf = false;

    protected override void OnLateUpdate() => IsShow = m_animator.CurrentState != Idle || m_animator.IsTriggered(Animator.Id(ShowTrigger));
}
