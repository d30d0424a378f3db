/*
 * Opens message panels through the host's UI and answers them by button, key or mouse, checking
 * which actions run and which panels are left. Show waits 30 steps so that a panel has come up
 * before it is used, and Press and Click send real input with frames in between. What happened is
 * gathered in m_events in its order. A panel goes some frames after it was answered, so the tests
 * step again before they ask for IsDestroyed.
 */
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Tests.Ui;

public sealed class MessageBoardTests : IDisposable
{
    readonly UiHost m_host = new();
    readonly List<string> m_events = [];

    public void Dispose() => m_host.Dispose();

    /// <summary>
    /// Asking for a panel type that is already open gives the same panel with the new data, so the
    /// result need not be a new one.
    /// </summary>
    T Show<T>(UIPanelData data) where T : AbstractUiPanel
    {
        m_host.Ui.ShowPanel<T>(data);
        m_host.Step(30);
        return m_host.Ui.TryGetPanel<T>()!;
    }

    [Fact]
    public void A_button_acts_once_and_the_message_goes_even_if_that_fails()
    {
        var dialogue = Show<DialoguePopupPanel>(new DialoguePopupPanelData
        {
            Message = "Well?", ConfirmButton = new(UiMessageBoardButtonType.Exit, () => throw new InvalidOperationException("no way out")),
            DeclineButton = new(Action: () => m_events.Add("declined")),
        });
        // Without a type the decline button falls back to "No".
        Assert.Equal(("Well?", "No"), (dialogue.m_message.CleanText.ToString(), dialogue.m_declineButtonName.CleanText.ToString()));
        dialogue.m_declineButton.Click();
        m_host.Step(3);
        // The panel is still closing after three steps, and a second click in that time must not
        // run the action again.
        dialogue.m_declineButton.Click();
        m_host.Step(30);
        Assert.Equal(["declined"], m_events);
        Assert.True(dialogue.IsDestroyed);

        dialogue = Show<DialoguePopupPanel>(new DialoguePopupPanelData
        {
            ConfirmButton = new(Action: () => m_host.Ui.ShowPanel<DialoguePopupPanel>(new DialoguePopupPanelData { Message = "Sure?" })),
        });
        dialogue.m_confirmButton.Click();
        m_host.Step(60);
        Assert.Equal("Sure?", m_host.Ui.TryGetPanel<DialoguePopupPanel>()?.m_message.CleanText.ToString());
        m_host.Ui.HidePanel<DialoguePopupPanel>();
        m_host.Step(30);

        dialogue = Show<DialoguePopupPanel>(new DialoguePopupPanelData { ConfirmButton = new(Action: () => throw new InvalidOperationException("no way out")) });
        // The exception reaches the caller of Click, perhaps wrapped in another, and the panel
        // must close all the same.
        Assert.ThrowsAny<Exception>(dialogue.m_confirmButton.Click);
        m_host.Step(30);
        Assert.True(dialogue.IsDestroyed);
    }

    [Fact]
    public void The_back_key_closes_a_confirmation_without_its_action()
    {
        var confirm = Show<ConfirmPopupPanel>(new ConfirmPopupPanelData { Button = new(UiMessageBoardButtonType.Confirm, () => m_events.Add("confirmed")) });
        Assert.Equal("Confirm", confirm.m_buttonName.CleanText.ToString());
        Assert.Same(confirm, Show<ConfirmPopupPanel>(new ConfirmPopupPanelData { Button = new(Action: () => m_events.Add("confirmed")) }));
        // The second data names no type for its button, so the label of the first must not stay
        // behind.
        Assert.Equal("OK", confirm.m_buttonName.CleanText.ToString());
        InputState.Current.Send(InputEvent.KeyDown(Key.Escape));
        m_host.Step(4);
        Assert.True(confirm.IsDestroyed);
        Assert.Empty(m_events);
    }

    [Fact]
    public void The_back_key_closes_no_message_that_another_covers()
    {
        var covered = Show<ConfirmPopupPanel>(new ConfirmPopupPanelData());
        var question = Show<DialoguePopupPanel>(new DialoguePopupPanelData());
        // One press goes to the upper panel alone; it must not pass on to the one beneath in the
        // same or a later frame.
        Press(Key.Escape);
        m_host.Step(30);
        Assert.Equal((false, true), (covered.IsDestroyed, question.IsDestroyed));
    }

    [Fact]
    public void Questions_can_be_answered_by_keys_alone()
    {
        for (var round = 0; round < 2; round++)
        {
            var question = Show<DialoguePopupPanel>(new DialoguePopupPanelData
            {
                ConfirmButton = new(Action: () => m_events.Add("yes")), DeclineButton = new(Action: () => m_events.Add("no")),
            });
            // The first arrow finds the main button, the second goes on from there.
            for (var i = 0; i < round * 2; i++) Press(Key.DownArrow);
            Press(Key.Return);
            m_host.Step(30);
            Assert.True(question.IsDestroyed);
        }
        // With all questions gone, another Enter must not reach an action of the last one.
        Press(Key.Return);
        Assert.Equal(["yes", "no"], m_events);
    }

    [Fact]
    public void Enter_presses_the_main_button_again_after_a_click_on_another()
    {
        var panel = Show<KeysPanel>(new UIPanelData());
        panel.m_main.Clicked += () => m_events.Add("main");
        panel.m_other.Clicked += () => m_events.Add("other");
        // A click with the mouse must not make this button the one that Enter presses next.
        Click(panel.m_other.Node);
        Press(Key.Return);
        Assert.Equal(["other", "main"], m_events);
    }

    [Fact]
    public void Page_keys_turn_the_pages_of_a_list_unless_somebody_writes()
    {
        var panel = Show<KeysPanel>(new UIPanelData());
        Press(Key.PageDown);
        var place = panel.m_list.VerticalPosition;
        // Ten rows of 100 are more than three times the view of 300, so a single page has to stop
        // somewhere between the two ends.
        Assert.InRange(place, 0.1f, 0.9f);
        Click(panel.m_field.Node);
        Press(Key.PageDown);
        // While the field has the focus the key belongs to the writer, and the list must not move
        // at all.
        Assert.Equal(place, panel.m_list.VerticalPosition);
    }

    /// <summary>
    /// Down and up are sent in separate frames, so that the interface sees the key held for one
    /// frame before it is let go.
    /// </summary>
    void Press(Key key)
    {
        InputState.Current.Send(InputEvent.KeyDown(key));
        m_host.Step();
        InputState.Current.Send(InputEvent.KeyUp(key));
        m_host.Step();
    }

    void Click(Node node)
    {
        // The middle of the rect is taken through the node's transform to the screen, so the click
        // lands wherever the layout has put the node.
        var place = UiScreen.ToScreen(node.TransformPoint(new(node.Rect!.Rect.Center, 0)));
        InputState.Current.Send(InputEvent.MouseMove(place));
        InputState.Current.Send(InputEvent.MouseDown(place));
        m_host.Step();
        InputState.Current.Send(InputEvent.MouseUp(place));
        m_host.Step(2);
    }

    /// <summary>
    /// The fields are filled by the template while it builds the panel, before a test can get hold
    /// of it.
    /// </summary>
    sealed class KeysPanel : UiPanel<UIPanelData>
    {
        internal Button m_main = null!, m_other = null!;
        internal ScrollRect m_list = null!;
        internal TextField m_field = null!;
    }

    sealed class KeysPanelTemplate : Template<KeysPanel>
    {
        protected override Node Build(KeysPanel panel)
        {
            // The list is built first because its rows have to go into the content it hands out.
            var list = Kit.ScrollList(UiRect.Box(600, 300), out panel.m_list, out var content);
            content.Add(Enumerable.Range(0, 10).Select(row => Kit.Text($"{row}", 40, rect: UiRect.Box(500, 100))));
            return Kit.Popup(panel, Kit.MainButton("Main", out panel.m_main), Kit.PlainButton("Other", out panel.m_other), list, Kit.Field("Write", out panel.m_field));
        }
    }

    [Fact]
    public void A_notice_goes_by_itself_and_a_new_one_begins_anew()
    {
        var notice = Show<NotificationPopupPanel>(new NotificationPopupPanelData { Message = "one" });
        m_host.Step(60);
        Assert.Same(notice, Show<NotificationPopupPanel>(new NotificationPopupPanelData { Message = "two" }));
        // "two" came 30 steps before this, so it is now 100 steps old, and gone at 150. The time
        // counts from the latest message; "one" alone would have run out earlier.
        m_host.Step(70);
        Assert.Equal("two", notice.m_message.CleanText.ToString());
        m_host.Step(50);
        Assert.True(notice.IsDestroyed);

        // No frame passes between the two, and the later message must win.
        m_host.Ui.ShowPanel<NotificationPopupPanel>(new NotificationPopupPanelData { Message = "three" });
        Assert.Equal("four", Show<NotificationPopupPanel>(new NotificationPopupPanelData { Message = "four" }).m_message.CleanText.ToString());
    }

    [Fact]
    public void The_cover_closes_before_it_opens_and_goes()
    {
        m_host.Container.Signals.Subscribe<TransactPanelAnimCompeted>(() => m_events.Add("moved"));
        m_host.Ui.SetTransactPanelOpen(false);
        m_host.Step(10);
        var cover = m_host.Ui.TryGetPanel<TransactPanel>()!;
        // The cover is still closing after ten steps. The opening has to wait until it is shut,
        // which is why IsShow turns true first; each of the two movements sends one signal.
        cover.PlayOpenAnimAndHide();
        Assert.False(cover.IsShow);
        m_host.Step(20);
        Assert.True(cover.IsShow);
        m_host.Step(30);
        Assert.True(cover.IsDestroyed);
        Assert.Equal(["moved", "moved"], m_events);
    }

    [Fact]
    public void A_cover_that_is_called_back_never_says_that_it_has_covered_the_screen()
    {
        m_host.Ui.SetTransactPanelOpen(false);
        m_host.Step(10);
        var cover = m_host.Ui.TryGetPanel<TransactPanel>()!;
        cover.EventCloseAnimationFinished += _ => m_events.Add("covered");
        cover.EventOpenAnimationFinished += _ => m_events.Add("open");
        // Unlike PlayOpenAnimAndHide, this turns the cover round halfway. The close never
        // finishes, so nobody may be told that the screen is covered.
        m_host.Ui.SetTransactPanelOpen(true);
        m_host.Step(60);
        Assert.Equal(["open"], m_events);
        Assert.False(cover.IsShow);
    }
}
