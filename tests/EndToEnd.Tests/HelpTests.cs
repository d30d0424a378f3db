/*
 * Goes through the help pages as a player does, from the settings to the answers and the messages.
 * One test writes a message in two sittings and looks for it in the stored ticket and in the list;
 * the other checks where long messages without spaces break into lines.
 */
using Halvane;
using Zarnock.Engine.Input;
using Zarnock.Game.Screens;
using Zarnock.LocalServices;
using Zarnock.Player;
using Zarnock.Testing;

namespace Zarnock.EndToEnd.Tests;

public sealed class HelpTests
{
    [Theory, InlineData(false), InlineData(true)]
    public void A_player_reads_an_answer_writes_a_message_and_finds_it_again(bool isInLevel)
    {
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        if (isInLevel) game.StartLevel();
        // The button is looked for below the panel of the current screen, so that the one
        // belonging to the other screen cannot be hit.
        game.Tap((isInLevel ? PlayedGame.Find<EndlessGamePanel>()!.Node : PlayedGame.Find<EndlessMenuPanel>()!.Node).FindBelow<SettingsButtonWidget>()!.Node);
        game.Tap(game.WaitFor<SettingsHelpCategoryWidget>().Node);
        var support = game.WaitFor<NewSupportPanel>();

        game.Tap(support.m_faqButton.Node);
        var help = game.WaitFor<HelpCenterPanel>();
        foreach (var (question, answer) in help.m_articles)
        {
            game.Tap(question.Node);
            game.Wait(0.1);
            // An opened answer must end within the visible part of the list, with one unit of
            // tolerance, so the list has to scroll for the lower ones.
            Assert.True(answer.Rect!.GetBounds().YMin >= help.m_list.Viewport.GetBounds().YMin - 1);
        }
        game.Press(Key.Escape);

        game.Tap(support.m_supportButton.Node);
        game.WaitFor<SupportMessagesPanel>();
        game.Type("Level 12");
        game.Type(" has");
        // He goes to have another look at it.
        game.Press(Key.Escape);
        game.Wait(0.5);
        game.Tap(support.m_supportButton.Node);
        game.WaitFor<SupportMessagesPanel>();
        // Continues the draft that was left with Escape; the ticket can hold the whole sentence
        // only if the first part was kept.
        game.Type(" a typo");
        game.Press(Key.Return);
        game.Wait(0.5);
        game.Press(Key.Escape);
        game.Wait(0.5);
        Assert.Contains("Level 12 has a typo", File.ReadAllText(Path.Combine(LocalSupportDesk.FolderOf(1), "ticket.json")));

        game.Tap(support.m_supportButton.Node);
        var said = game.WaitFor<SupportMessagesPanel>().m_list.Node.FindAllBelow<Glyphora>().ConvertAll(text => text.Text);
        Assert.Equal("Level 12 has a typo", said[1]);
        // The reply follows the message and ends in the folder where the ticket lies.
        Assert.EndsWith(LocalSupportDesk.FolderOf(1), said[2]);
        // Once sent, the draft must not come back when the panel is opened again.
        Assert.Equal("", PlayedGame.Find<SupportMessagesPanel>()!.m_field.Text);
        Assert.Empty(game.Errors);
    }

    /// <summary>Each language writes the bars between its words only here.</summary>
    [Fact]
    public void A_message_in_a_language_without_spaces_breaks_between_its_words()
    {
        string[] sentences =
        [
            "ฉัน|ไป|ตลาด|กับ|แม่|เมื่อ|วาน|นี้|",
            "ຂ້ອຍ|ໄປ|ຕະຫຼາດ|ກັບ|ແມ່|",
            "ខ្ញុំ|ទៅ|ផ្សារ|ជាមួយ|ម្តាយ|",
            "ကျွန်တော်|ဈေး|သွား|",
        ];
        using var folder = new TestFolder();
        using var game = new PlayedGame(folder.Path);
        game.WaitForMenu();
        game.Tap(PlayedGame.Find<SettingsButtonWidget>()!.Node);
        game.Tap(game.WaitFor<SettingsHelpCategoryWidget>().Node);
        game.Tap(game.WaitFor<NewSupportPanel>().m_supportButton.Node);
        var panel = game.WaitFor<SupportMessagesPanel>();
        foreach (var sentence in sentences)
        {
            // Eight repetitions make the message too long for one line. The bars are taken out
            // before it is typed, so the game has to find the words itself.
            var words = string.Concat(Enumerable.Repeat(sentence, 8)).Split('|');
            var written = string.Concat(words);
            game.Type(written);
            game.Press(Key.Return);
            game.Wait(0.5);
            var message = panel.m_list.Node.FindAllBelow<Glyphora>().Find(text => text.Text == written)!;

            // Collects the places where a word may begin: words of 3, 2 and 4 signs give 0, 3 and
            // 5. The full length, here 9, is added in the comparison.
            int[] ends = [.. words.Select((_, count) => string.Concat(words.Take(count)).Length)];
            var lines = new List<int>();
            foreach (var line in message.Units(TextUnit.Line)) lines.Add(line.End);
            // With a single line only the end of the text would be compared, which is permitted
            // anyway.
            Assert.True(lines.Count > 1);
            Assert.Subset(ends.Append(written.Length).ToHashSet(), lines.ToHashSet());
        }
        Assert.Empty(game.Errors);
    }
}
