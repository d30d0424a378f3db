/*
 * Tells the player that the time is up and how many words were found. The template lays out the
 * icon and an empty line of text and hands that text to the panel, which fills it in
 * InitializePanel, so Build has to come first.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The time has run out: how far the player had come.</summary>
public sealed class WordsExcavationLosePanel : BaseEventFinishPanel
{
    [Wired] internal Glyphora m_progressSource = null!;

    [Inject] IWordsExcavationProgressProvider Progress { get; set; } = null!;

    protected override void InitializePanel()
    {
        // The counts are read once, found before total: with 7 of 20 words the format receives 7,
        // then 20.
        m_progressSource.SetText(Terms.Translate("words_progress_format", Progress.GetOpenedWordsCount(), Progress.GetTotalWordsCount()));
        base.InitializePanel();
    }
}

sealed class WordsExcavationLosePanelTemplate : Template<WordsExcavationLosePanel>
{
    protected override Node Build(WordsExcavationLosePanel panel) => EventKit.TimeIsUp(panel, EventKit.Stage(UiRect.Box(100, 340),
        Kit.Icon(RewardModuleConfig.IconOf(RewardType.WordsExcavationCurrency), UiRect.Box(170, 170, 0, 50), Color.White),
        Kit.Text("", 44, out panel.m_progressSource, FontWeight.Bold, rect: UiRect.Row(70, 36, 0, left: 30, right: 30)).OneLine()));
}
