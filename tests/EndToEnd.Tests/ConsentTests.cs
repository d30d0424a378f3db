using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

/// <summary>The questions before the first menu, and the window in which a tester sees what comes of the answers.</summary>
public sealed class ConsentTests : IDisposable
{
    readonly TestFolder m_folder = new();

    public void Dispose()
    {
        Device.Current.Country = "";
        m_folder.Dispose();
    }

    [Theory]
    [InlineData(Key.Return, false)]
    [InlineData(Key.Escape, true)]
    public void The_question_for_consent_is_answered_by_a_key(Key key, bool isDeclined)
    {
        Device.Current.Country = "IE";
        using var game = new PlayedGame(m_folder.Path);
        WaitFor<ConsentFormPanel>(game);
        game.Press(key);
        game.WaitForMenu();
        Assert.Equal(isDeclined, game.Container.Resolve<GdprModel>().Data.Declined);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_policy_can_be_read_and_must_be_accepted(bool byMouse)
    {
        using var game = new PlayedGame(m_folder.Path);
        game.Container.Resolve<PrivacyPolicyConfig>().Policy = new()
        {
            Enabled = PrivacyPolicyEnabled.On, UnifiedUrls = new() { PrivacyPolicyUrl = "https://example.org/privacy", TermsOfUseUrl = "https://example.org/terms" },
        };
        var view = WaitFor<PrivacyPolicyView>(game);
        foreach (var word in (string[])["Before", "terms", "policy"]) ClickWord(game, view.m_explanationLabel, word);
        Assert.Equal(["https://example.org/terms", "https://example.org/privacy"], ((ScriptedOpener)game.Host.Platform.Opener).Opened);

        game.Press(Key.Escape);
        game.Tap(view.m_confirmButton.Node);
        game.Wait(1);
        Assert.Equal(PanelState.Show, view.State);
        foreach (var control in (Selectable[])[view.m_acceptToggle, view.m_confirmButton])
        {
            Assert.Equal(PanelState.Show, view.State);
            if (byMouse) game.Tap(control.Node);
            else game.Press(Key.Return);
            game.Wait(0.3);
        }
        game.WaitForMenu();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_tester_writes_events_into_files_and_sends_or_deletes_them()
    {
        using var game = new PlayedGame(m_folder.Path);
        game.WaitForMenu();
        game.Container.Resolve<UIManager>().ShowPanel<LogsWindow>();
        var (window, writer) = (WaitFor<LogsWindow>(game), game.Container.Resolve<IAnalyticsLogWriter>());
        foreach (var button in (Button[])[window.m_startLogBtn, window.m_stopLogBtn, window.m_startLogBtn, window.m_selectAllBtn, window.m_shareBtn]) game.Tap(button.Node);
        game.WaitUntil(() => window.m_shareBtn.IsInteractable, "for the upload");
        Assert.Equal(2, writer.SavedLogsPaths.Length);

        game.Tap(window.m_deleteBtn.Node);
        Assert.Equal((0, "Inactive"), (writer.SavedLogsPaths.Length, window.m_statusLabel.Text));
        game.Press(Key.Escape);
        game.WaitForMenu();
        Assert.Empty(game.Errors);
    }

    static T WaitFor<T>(PlayedGame game) where T : AbstractUiPanel
    {
        game.WaitUntil(() => PlayedGame.Find<T>()?.State == PanelState.Show, $"for {typeof(T).Name}");
        // It is read before it is answered.
        game.Wait(0.5);
        return PlayedGame.Find<T>()!;
    }

    static void ClickWord(PlayedGame game, Halvane.Glyphora label, string word)
    {
        var (area, letter) = (label.Rect.GetBounds(), label.Text.IndexOf(word, StringComparison.Ordinal) + 1);
        var point = (
            from x in Enumerable.Range(0, (int)area.Width / 5)
            from y in Enumerable.Range(0, (int)area.Height / 10)
            select (Vector2)UiScreen.ToScreen(new(area.XMin + 5 * x, area.YMin + 10 * y, 0))).First(place => label.HitTestRange(place, null, 0) is { hit: true } hit
                && hit.cluster == letter);
        foreach (var input in (InputEvent[])[InputEvent.MouseMove(point), InputEvent.MouseDown(point), InputEvent.MouseUp(point)])
        {
            InputState.Current.Send(input);
            game.Host.Step();
        }
    }
}
