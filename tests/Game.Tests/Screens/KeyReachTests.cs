using System.Numerics;
using System.Reflection;
using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Events.Albums;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Player;

namespace Zarnock.Game.Tests.Screens;

/// <summary>Goes through all screens and popups as they are built: who has only the keys meets no less than who has a mouse.</summary>
public sealed class KeyReachTests : IDisposable
{
    static readonly MoveDirection[] s_arrows = [MoveDirection.Up, MoveDirection.Down, MoveDirection.Left, MoveDirection.Right];

    readonly ScreenHost m_screens = new(level: 45);
    readonly List<string> m_faults = [];

    public void Dispose() => m_screens.Dispose();

    [Fact]
    public void The_arrows_and_Tab_lead_to_all_that_a_pointer_can_press() => ForEachPanel(panel =>
    {
        // Dots below pages and whatever lies over a whole screen are not chosen: Enter presses the main button, which does the same.
        var main = panel.m_defaultButton?.IsWithinReach() == true ? panel.m_defaultButton : null;
        var pressed = panel.Node.FindAllBelow<UiComponent>().FindAll(part => part is IPointerClickHandler && part.IsWithinReachOfKeys());
        var controls = pressed.ConvertAll(part => part.Node.GetComponent<Selectable>());
        controls.RemoveAll(control => control is null or { CanInteract: false } || main is not null && control.Navigation.Mode == NavigationMode.None);
        if (controls.Count == 0) return;
        foreach (var (name, directions) in ((string, MoveDirection[])[])[("The arrows", s_arrows), ("Tab", [MoveDirection.Next]), ("Shift+Tab", [MoveDirection.Previous])])
        {
            var reached = Follow(main ?? controls[0]!, directions);
            foreach (var control in controls.Where(control => !reached.Contains(control!)))
                m_faults.Add($"{panel.GetType().Name}: {name} don't reach \"{PathOf(control!.Node, panel.Node)}\".");
        }
    });

    [Fact]
    public void No_button_lies_outside_the_window() => ForEachPanel(panel =>
    {
        foreach (var button in panel.Node.FindAllBelow<Selectable>().Where(static button => ScrollRect.Above(button.Node) is null))
        {
            var area = button.Rect.GetBounds();
            // What waits for its turn waits below the window, together with what holds it.
            var isBelow = area.YMin < 0 && button.Node.Parent!.Rect!.GetBounds().YMin >= 0;
            if (isBelow || area.XMin < 0 || area.XMax > UiScreen.ReferenceSize.X || area.YMax > UiScreen.ReferenceSize.Y)
                m_faults.Add($"{panel.GetType().Name}: \"{PathOf(button.Node, panel.Node)}\" lies outside the window, from {area.Position} to {area.Position + area.Size}.");
        }
    });

    [Fact]
    public void Nobody_calls_a_screen_that_has_gone()
    {
        var ui = m_screens.Get<UIManager>();
        foreach (var screen in GameTypes.Of<AbstractUiPanel>())
        {
            // Most take any data, and come and go as they do for a player. CampaignTests plays those that need a level.
            var data = screen.GetProperty("Data", BindingFlags.Instance | BindingFlags.NonPublic)?.PropertyType;
            ui.ShowPanel(screen, data is null ? null : (UIPanelData?)Samples.Of(data), showInstant: true);
            m_screens.Wait(0.1);
            ui.HidePanel(ui.GetGuidByPanelType(screen), hideInstant: true);
            m_screens.Wait(0.1);
        }
        Assert.Empty(PlayedGame.FindLeftListeners());
    }

    [Fact]
    public void Enter_never_asks_for_the_rules() => ForEachPanel(panel =>
    {
        if (panel.m_defaultButton?.Node.FindName("question") is not null) m_faults.Add($"{panel.GetType().Name}: Enter opens the rules, again and again.");
    });

    [Fact]
    public void Escape_and_a_click_beside_a_popup_press_its_cross() => ForEachPanel(panel =>
    {
        // These read the key themselves: from an open page it leads back first, and a message has no other answer.
        if (panel is BaseBookEventPanel or AlbumEventPanel or ConfirmPopupPanel) return;
        var buttons = panel.Node.FindAllBelow<Button>();
        string[] words = [Terms.Translate("common.close"), Terms.Translate("Ok")];
        var crosses = buttons.FindAll(button => button.IsWithinReach()
            && (button.Node.FindName("cross") is not null || button.Node.FindBelow<Glyphora>()?.Text is { } text && words.Contains(text)));
        if (crosses.Count == 0) return;
        var pressed = new List<Button>();
        foreach (var button in buttons) button.Clicked += () => pressed.Add(button);
        Check("Escape", InputEvent.KeyDown(Key.Escape), InputEvent.KeyUp(Key.Escape));
        if (panel.Node.FindBelow<BesidePopup>() is null) return;
        var beside = new Vector2(20, 20);
        Check("A click beside", InputEvent.MouseMove(beside), InputEvent.MouseDown(beside), InputEvent.MouseUp(beside));

        void Check(string deed, params ReadOnlySpan<InputEvent> inputs)
        {
            pressed.Clear();
            foreach (var input in inputs) InputState.Current.Send(input);
            m_screens.Wait(0.05);
            if (pressed is not [var only] || !crosses.Contains(only))
            {
                var names = pressed.Select(button => PathOf(button.Node, panel.Node)).DefaultIfEmpty("nothing");
                m_faults.Add($"{panel.GetType().Name}: {deed} presses {string.Join(" and ", names)}.");
            }
        }
    });

    [Fact]
    public void F11_fills_the_screen_and_Ctrl_Q_ends_the_game()
    {
        var host = m_screens.Game.Host;
        Press(Key.F11);
        Assert.True(host.Platform.Window.IsFullScreen);
        Press(Key.F11);
        Press(Key.Q);
        Assert.Equal((false, false), (host.Platform.Window.IsFullScreen, host.IsQuitting));
        Press(Key.Q, KeyModifiers.Ctrl);
        Assert.True(host.IsQuitting);

        // Over within one frame.
        void Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
        {
            InputState.Current.Send(InputEvent.KeyDown(key, modifiers));
            InputState.Current.Send(InputEvent.KeyUp(key));
            host.Step();
        }
    }

    void ForEachPanel(Action<AbstractUiPanel> look)
    {
        var ui = m_screens.Get<UIManager>();
        foreach (var type in GameTypes.Of<ITemplate<AbstractUiPanel>>())
        {
            var (panel, _) = ui.Instantiate((ITemplate<AbstractUiPanel>)Activator.CreateInstance(type, nonPublic: true)!, m_screens.Game.Container);
            // Until what keeps early clicks away has gone.
            m_screens.Wait(0.6);
            look(panel);
            EventSystem.Current!.Select(null);
            panel.Node.Destroy();
            m_screens.Wait(0.05);
        }
        Assert.True(m_faults.Count == 0, string.Join(Environment.NewLine, m_faults));
    }

    static HashSet<Selectable> Follow(Selectable start, MoveDirection[] directions)
    {
        var (reached, waiting) = (new HashSet<Selectable> { start }, new Queue<Selectable>([start]));
        while (waiting.TryDequeue(out var control))
        {
            foreach (var direction in directions)
            {
                // Only what is newly chosen scrolls into view.
                EventSystem.Current!.Select(null);
                control.Select();
                if (control.FindNeighbour(direction) is { } next && reached.Add(next)) waiting.Enqueue(next);
            }
        }
        return reached;
    }

    /// <summary>With what is written or drawn there: many a button is called "Button".</summary>
    static string PathOf(Node node, Node root)
    {
        var path = (node.FindBelow<Glyphora>()?.Text ?? node.FindBelow<Image>()?.Name) is { } sign ? $"{node.Name} ({sign})" : node.Name;
        for (var above = node.Parent; above is not null && above != root; above = above.Parent) path = $"{above.Name}/{path}";
        return path;
    }
}
