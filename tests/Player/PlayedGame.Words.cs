using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Player;

partial class PlayedGame
{
    /// <summary>Short enough for all that a player has time to read.</summary>
    const int FramesBetweenLooks = 20;

    static readonly HashSet<(string Language, Type? Panel, string Text)> s_read = [];

    string m_language = "";
    int m_frames;

    /// <summary>What a text says to an English player, with plain spaces: who reads along in another language comes past what a test knows of its words.</summary>
    public static string Read(GlyphoraBase text) => Read(text.RawText.ToString());

    public static string Read(string words)
    {
        words = words.Replace(Grammar.NoBreakSpace, ' ');
        return Terms.CurrentLanguage == Reader.Language ? Wording.InEnglish(words) : words;
    }

    void Step()
    {
        Host.Step();
        // What has been left goes in the language in which it came.
        if (m_language != Terms.CurrentLanguage) (m_language, m_frames) = (Terms.CurrentLanguage, -FramesPerSecond);
        if (++m_frames % FramesBetweenLooks == 0 && m_frames > 0) ReadWords();
    }

    /// <summary>Looks at all words that are shown, whatever is played: none may be unfinished, in another language than the player's, or seem to ask for money.</summary>
    void ReadWords()
    {
        foreach (var label in Scene.FindAll<Glyphora>())
        {
            if (label.RawText.Length < 2 || label.Color.A == 0 || CanvasGroup.AlphaAbove(label.Node) == 0) continue;
            var (text, panel) = (label.RawText.ToString(), label.Node.FindAbove<AbstractUiPanel>());
            if (!s_read.Add((Terms.CurrentLanguage, panel?.GetType(), text)) || label.Node.FindAbove<PellorDebugRuntime>() is not null) continue;
            var faults = Wording.FindFaults(label);
            if (text.Contains('$') && panel is not null && !SaysWhatIsPaid(panel)) faults = faults.Append("is a price, and nothing beside it says that nothing is paid");
            foreach (var fault in faults)
                lock (Errors) Errors.Add($"\"{text}\" on {panel?.GetType().Name ?? label.Node.Name} {fault}.");
        }
    }

    bool SaysWhatIsPaid(AbstractUiPanel panel) => Container.Resolve<InAppManager>().StoreNotice is not { } notice
        || panel.Node.FindAllBelow<Glyphora>().Exists(label => label.RawText.Span.SequenceEqual(Terms.Translate(notice)));
}
