using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Game.Screens;
using Zarnock.LocalServices;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class HelpTests
{
    [Fact]
    public void A_player_reads_an_answer_writes_a_message_and_finds_it_again()
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
        game.Tap(game.WaitFor<SettingsHelpCategoryWidget>().Node);
        var support = game.WaitFor<NewSupportPanel>();

        game.Tap(support.m_faqButton.Node);
        var (question, answer) = game.WaitFor<HelpCenterPanel>().m_articles[1];
        game.Tap(question.Node);
        Assert.True(answer.ActiveSelf);
        game.Press(Key.Escape);

        game.Tap(support.m_supportButton.Node);
        game.WaitFor<SupportMessagesPanel>();
        game.Type("Level 12 has a typo");
        game.Press(Key.Return);
        game.Wait(0.5);
        game.Press(Key.Escape);
        game.Wait(0.5);
        Assert.Contains("Level 12 has a typo", File.ReadAllText(Path.Combine(LocalSupportDesk.FolderOf(1), "ticket.json")));

        game.Tap(support.m_supportButton.Node);
        var said = game.WaitFor<SupportMessagesPanel>().m_list.Node.FindAllBelow<Glyphora>().ConvertAll(text => text.Text);
        Assert.Equal("Level 12 has a typo", said[1]);
        Assert.EndsWith(LocalSupportDesk.FolderOf(1), said[2]);
        Assert.Empty(game.Errors);
    }
}
