using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>
/// The frame of a tournament's main panel, which takes the place of the menu: the way back, the rules, and the way into the next level.
/// However it is left, either the menu or a level follows.
/// </summary>
public sealed class ContestLobby : UiComponent
{
    /// <summary>Over the counters of the menu, and under all popups.</summary>
    public const int Order = Kit.PopupOrder - 1;

    [Wired] internal UIButtonWidget m_homeButton = null!, m_infoButton = null!, m_playButton = null!;
    internal EInterstitialShowPlacement m_playPlacement = EInterstitialShowPlacement.StartLevel;

    readonly CompositeDisposable m_subscriptions = [];
    Action<EStackablePanelCloseAction>? m_close;
    bool m_isStarting;

    [Inject] PoolablePanelsPresenter Menus { get; set; } = null!;
    [Inject] EndlessModeProvider EndlessMode { get; set; } = null!;
    [Inject] IStartLevelManager StartLevelManager { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;
    [Inject] SignalBus Signals { get; set; } = null!;

    /// <param name="close">Called once.</param>
    public void Open(Action<EStackablePanelCloseAction> close, Action showInfo)
    {
        m_close = close;
        Menus.HidePanel<EndlessMenuPanel>();
        Ads.BannerAdsModule.HideBanner();
        Signals.Listen<LevelEnterSignal>(m_subscriptions, MakeWay);
        OnClick(m_homeButton, GoHome);
        OnClick(m_infoButton, showInfo);
        OnClick(m_playButton, Play);
    }

    public void GoHome()
    {
        if (!Close(EStackablePanelCloseAction.Close)) return;
        Ads.BannerAdsModule.DisplayBanner("Banner_main_menu");
        Menus.ShowPanel<EndlessMenuPanel>();
    }

    /// <summary>Something else leads on from here.</summary>
    public void HideButtons() => m_homeButton.Node.ActiveSelf = m_infoButton.Node.ActiveSelf = m_playButton.Node.ActiveSelf = false;

    protected override void OnDestroyed() => m_subscriptions.Clear();

    void OnClick(UIButtonWidget button, Action action) => button.AddListener(() =>
    {
        if (m_close is not null && !m_isStarting) action();
    });

    void Play()
    {
        m_isStarting = true;
        var mode = EndlessMode.GetEndlessMode();
        if (mode == ELevelMode.None) GoHome();
        else StartLevelManager.TryStartLevel(mode, m_playPlacement, isStarted => { if (isStarted) MakeWay(); else GoHome(); });
    }

    /// <summary>Also for a level that a popup over this panel has started.</summary>
    void MakeWay()
    {
        if (Close(EStackablePanelCloseAction.Play)) Menus.HidePanel<EndlessMenuPanel>();
    }

    bool Close(EStackablePanelCloseAction action)
    {
        if (m_close is not { } close) return false;
        m_close = null;
        m_subscriptions.Clear();
        close(action);
        return true;
    }

    /// <param name="sky">The ground of the upper part.</param>
    /// <param name="parts">Between 190 from the top and 330 from the bottom.</param>
    internal Node Build(AbstractUiPanel panel, Node sky, Node title, params IEnumerable<Node> parts)
    {
        var home = Kit.IconButton("chevron-left", UiRect.Box(112, 112, 40, -56, Anchor.TopLeft), out var back).With(out m_homeButton);
        home.Add(new BackKey(back));
        var play = Kit.MainButton(UiRect.Box(780, 180, 0, 100, Anchor.Bottom), out var main, Kit.ButtonText("Play", size: 64)).With(out m_playButton);
        (panel.m_layerOrder, panel.m_defaultButton) = (Order, main);

        return new Node(panel.GetType().Name, rect: UiRect.Fill())
        {
            panel, this, new CanvasGroup(), new Shape { Color = Kit.Paper }, new WindowGround(),
            sky, title, parts, home, play,
            Kit.IconButton("question", UiRect.Box(112, 112, -40, -56, Anchor.TopRight), out _).With(out m_infoButton),
        }.Animate(panel, new UIAnimationAlpha(Kit.ArriveTime));
    }

    /// <summary>It ends behind the town, however wide the window is.</summary>
    internal static Node Sky(Color color, float height = 860)
    {
        var sky = Kit.Box(UiRect.Row(height), color, default, Kit.Skyline(ground: 0, Kit.Paper, y: -2));
        sky.Add(WindowGround.Head);
        return sky;
    }

    internal static Node Title(string text, out Glyphora label) =>
        Kit.Text(text, 64, out label, FontWeight.ExtraBold, rect: UiRect.Row(112, -56, left: 180, right: 180)).OneLine();
}
