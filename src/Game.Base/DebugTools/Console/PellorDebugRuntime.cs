/*
 * Ties the debug console together: it owns the log and the settings and passes them to the tabs in
 * OnAwake. Messages arrive through Log.Written and go into ConsoleLog on the main thread, whether
 * the window is open or not. Setting IsOpen swaps the window and the open button, and on opening
 * lists the pages that are new since the last time. OnLateUpdate reads the keys and drives the
 * error badge from m_badgeEnd.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.DebugTools;

/// <summary>
/// The debug console over the game. F12 opens it, or the small button in the corner, which a long press moves. It hears the log from the
/// start, and while it is closed shows a badge for each error.
/// </summary>
public sealed class PellorDebugRuntime : Component
{
    const double BadgeTime = 5, BlinkTime = 0.4;

    [Wired] internal Node m_window = null!;
    [Wired] internal BasePellorDebugUI m_cheats = null!;
    [Wired] internal PellorDebugConsole m_console = null!;
    [Wired] internal Button m_tabCheatsButton = null!, m_tabConsoleButton = null!, m_closeButton = null!;
    [Wired] internal UiRect m_tabMark = null!;
    [Wired] internal LongPressDragManipulator m_openButton = null!;
    [Wired] internal CanvasGroup m_errorNotification = null!;

    /// <summary>
    /// Pages already handed to the cheats tab, told apart by reference, so two pages that count as
    /// equal are both listed.
    /// </summary>
    readonly HashSet<object> m_listed = new(ReferenceEqualityComparer.Instance);
    DebugSettingsWrapper m_settings = new();
    List<object>? m_featContainers;
    double m_badgeEnd;

    [Inject] Container Container { get; set; } = null!;
    [Inject] OptionsService Options { get; set; } = null!;
    [Inject] GameHost Host { get; set; } = null!;

    public static string SettingsPath => Path.Combine(Folders.Persistent, "Debug", "console.json");

    public ConsoleLog ConsoleLog { get; } = new();

    public bool IsOpen
    {
        get => m_window.ActiveSelf;
        set
        {
            (m_window.ActiveSelf, m_openButton.Node.ActiveSelf, m_badgeEnd) = (value, !value, 0);
            if (!value) return;
            // Else a text field beneath would go on hearing what is typed.
            EventSystem.Current?.Select(null);
            ListPages();
        }
    }

    Vector2 OpenButtonOffset => new(m_settings.OpenButtonOffsetX, m_settings.OpenButtonOffsetY);

    public void SwitchTab(bool cheatsActive)
    {
        (m_cheats.Node.ActiveSelf, m_console.Node.ActiveSelf) = (cheatsActive, !cheatsActive);
        // The mark hangs under the chosen tab's button and takes its place from that parent;
        // keeping its world placement would leave it at the old tab.
        m_tabMark.Node.SetParent((cheatsActive ? m_tabCheatsButton : m_tabConsoleButton).Node, keepWorldPlacement: false);
    }

    protected override void OnAwake()
    {
        // Comes before Load, whose own error about a broken file is thereby heard too.
        Log.Written += OnLogMessageReceived;
        m_settings = DebugSettingsWrapper.Load(SettingsPath);
        m_cheats.Initialize(m_settings);
        m_console.Initialize(ConsoleLog, m_settings);
        m_tabCheatsButton.Clicked += () => SwitchTab(cheatsActive: true);
        m_tabConsoleButton.Clicked += () => SwitchTab(cheatsActive: false);
        m_closeButton.Clicked += () => IsOpen = false;
        m_openButton.Tapped += () => IsOpen = true;
        m_openButton.Dragged += MoveOpenButton;
        m_openButton.DragEnded += KeepOpenButton;
        // With no offset this puts the button at its saved place, pulled back onto the screen if
        // need be.
        MoveOpenButton(default);
        SwitchTab(cheatsActive: true);
    }

    protected override void OnDestroyed() => Log.Written -= OnLogMessageReceived;

    /// <summary>Late, so that what lies beneath has not heard the Escape that closes the window.</summary>
    protected override void OnLateUpdate()
    {
        if (InputState.Current.WentDown(Key.F12) || IsOpen && InputState.Current.CancelWentDown && m_closeButton.IsWithinReach()) IsOpen = !IsOpen;
        // No panel tells the keys where to begin.
        if (IsOpen && InputState.Current.TabDirection != MoveDirection.None && EventSystem.Current is { SelectedNode: null }) m_tabCheatsButton.Select();
        var left = m_badgeEnd - Host.Time.UnscaledNow;
        m_errorNotification.Node.ActiveSelf = left > 0;
        // Bright and dim for 0.4 seconds each: with 4.9 left, the remainder by 0.8 is 0.1, so
        // alpha is 1; with 4.5 left it is 0.5, so alpha is 0.6.
        if (left > 0) m_errorNotification.Alpha = left % (2 * BlinkTime) < BlinkTime ? 1 : 0.6f;
    }

    /// <summary>Pages come while the game starts, and some later still.</summary>
    void ListPages()
    {
        // Created once, at the first opening, and left out where Options already has an instance
        // of the type.
        m_featContainers ??= [.. PellorDebugCatalog.GetFeatContainers().Where(type => !Options.Containers.Any(type.IsInstanceOfType)).Select(type => Container.Create(type))];
        // Add returns false for a page that is in the set, so a later opening does not process it
        // again.
        foreach (var page in Options.Containers.Concat(m_featContainers).Where(m_listed.Add)) m_cheats.ProcessContainer(page, PellorDebugCatalog.GetMembers(page.GetType()));
        m_cheats.Arrange();
    }

    void OnLogMessageReceived(LogEntry message)
    {
        // From another thread the whole call is posted and starts again on the main one. Add
        // stands first in the condition, so the message is kept also while the window is open.
        if (!Host.IsMainThread) Host.Post(() => OnLogMessageReceived(message));
        else if (ConsoleLog.Add(message, Host.Time.LocalNow).Kind == ConsoleKind.Error && !IsOpen) m_badgeEnd = Host.Time.UnscaledNow + BadgeTime;
    }

    /// <summary>
    /// The offset counts from the start of the drag and is added to the saved one, which stays put
    /// until KeepOpenButton. From a saved X of 100, offsets of 30 and then 50 give 130 and 150, not
    /// 180.
    /// </summary>
    void MoveOpenButton(Vector2 offset) =>
        m_openButton.Rect.AnchoredPosition = Vector2.Clamp(OpenButtonOffset + offset, Vector2.Zero, UiScreen.ReferenceSize - m_openButton.Rect.Size);

    void KeepOpenButton()
    {
        (m_settings.OpenButtonOffsetX, m_settings.OpenButtonOffsetY) = (m_openButton.Rect.AnchoredPosition.X, m_openButton.Rect.AnchoredPosition.Y);
        m_settings.Save();
    }
}
