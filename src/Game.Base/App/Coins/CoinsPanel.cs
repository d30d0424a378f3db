using System.Globalization;
using System.Numerics;
using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.App;

/// <summary>
/// Announces a gain of coins right before the player's balance grows, so that the coins panel lets them fly there. The callback is called once,
/// when that is over.
/// </summary>
public sealed record CoinsAwaiter(double PreparedCoins, Node? Tag = null, Action? Callback = null);

/// <summary>Shows how many coins the player has. A gain that was announced arrives coin by coin.</summary>
public sealed class CoinsPanel : UiPanel<CoinsPanel.CoinsPanelData>
{
    readonly CompositeDisposable m_subscriptions = [];

    /// <summary>Where on the screen the counter is.</summary>
    public sealed class CoinsPanelData : UIPanelData
    {
        public Vector2 AnchorPosition { get; set; }
    }

    [Wired] internal UiRect m_content = null!;
    [Wired] internal Node m_targetTag = null!;
    [Wired] internal Glyphora m_coinsValue = null!;
    [Wired] internal TransformPool m_coinPool = null!;
    [Wired] internal ParticleSystem m_increaseFxParticleSystem = null!;
    internal FlyItemLogic m_flyItemLogic = new FlyMultipleItemLogic();
    internal string m_defaultFormat = "0.00";

    CoinsAwaiter? m_lastAwaiter;
    double m_lastCoinsCount, m_flyingCoins;
    Action? m_endFlights;

    [Inject] User User { get; set; } = null!;

    /// <summary>Where coins land.</summary>
    public Node TargetTag => m_targetTag;

    /// <summary>The number on the screen: the balance without what is still in the air.</summary>
    public double ShowedCoins
    {
        get => m_lastCoinsCount;
        private set
        {
            if (value > m_lastCoinsCount && !m_increaseFxParticleSystem.IsPlaying) m_increaseFxParticleSystem.Play();
            m_lastCoinsCount = value;
            m_coinsValue.Text = value.ToString(m_defaultFormat, CultureInfo.InvariantCulture).Trim();
        }
    }

    public override void Initialize(UIPanelData? data)
    {
        base.Initialize(data);
        if (Data is not null) m_content.AnchoredPosition = Data.AnchorPosition;
    }

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_lastCoinsCount = User.CoinsCount;
        SignalBus.Listen<CoinsAwaiter>(m_subscriptions, OnCoinsAwait);
        Subscribe(User.CoinsCountReactive, OnCoinsChanged);
    }

    public override void HidePanel(bool hideInstant)
    {
        m_subscriptions.Clear();
        m_flyItemLogic.Stop();
        m_endFlights?.Invoke();
        EndAnnouncement();
        base.HidePanel(hideInstant);
    }

    void OnCoinsAwait(CoinsAwaiter awaiter)
    {
        if (m_lastAwaiter is not null) Log.Warning("Some awaiter not cleared - mean that you not call User.Coins change. Anim not started. Callback force cellade");
        EndAnnouncement();
        m_lastAwaiter = awaiter;
    }

    void OnCoinsChanged(double balance)
    {
        var gain = balance - m_flyingCoins - ShowedCoins;
        if (gain <= 0 || m_lastAwaiter is not { Tag: { } tag, Callback: var callback })
        {
            ShowedCoins = balance - m_flyingCoins;
            EndAnnouncement();
            return;
        }
        m_lastAwaiter = null;
        var left = gain;
        m_flyingCoins += gain;
        m_endFlights += End;
        m_flyItemLogic.StartFlyItem(new(gain, TargetPosition: m_targetTag.Position, StartPosition: tag.Position, m_coinPool), Land, End);

        void Land(double share)
        {
            left -= share;
            m_flyingCoins -= share;
            ShowedCoins = User.CoinsCount - m_flyingCoins;
        }

        void End()
        {
            m_endFlights -= End;
            // A flight that was stopped has brought everything.
            Land(left);
            callback?.Invoke();
        }
    }

    /// <summary>Whoever announced a gain that does not come must not wait for ever.</summary>
    void EndAnnouncement()
    {
        var awaiter = m_lastAwaiter;
        m_lastAwaiter = null;
        awaiter?.Callback?.Invoke();
    }
}
