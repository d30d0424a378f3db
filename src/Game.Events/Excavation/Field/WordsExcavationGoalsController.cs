/*
 * Lays out a stage's words as pills in two centred rows and colours each one when the model
 * reports it found. Show starts from nothing and keeps the pills in the order of the stage's
 * words, because the index in the event picks both the pill and its colour.
 */
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The words that lie in the stage, in rows. Each takes the colour of its letters when it is found.</summary>
public sealed class WordsExcavationGoalsController : UIWidget
{
    const float Spacing = 20;

    /// <summary>What doesn't fit anywhere stands in the last.</summary>
    internal Node[] m_rows = [];

    readonly List<WordsExcavationGoalItem> m_items = [];

    [Inject] WordsExcavationDataModel Model { get; set; } = null!;
    [Inject] WordsExcavationLocalDataProvider LocalData { get; set; } = null!;

    internal Node Build(UiRect rect)
    {
        m_rows = [Row(0), Row(1)];
        return new("Goals", rect: rect) { this, m_rows };

        static Node Row(int index) => new("Row", rect: UiRect.Row(WordsExcavationGoalItem.Height, -index * (WordsExcavationGoalItem.Height + Spacing)))
        {
            new RowLayout { Alignment = Anchor.Center, Spacing = Spacing },
        };
    }

    public void Show(WordsExcavationFieldData stage)
    {
        foreach (var item in m_items) item.Node.Destroy();
        m_items.Clear();
        var (row, room) = (0, Rect.Width);
        foreach (var (index, word) in stage.WordsCoordinates.Index())
        {
            var item = new WordsExcavationGoalItem();
            m_rows[row].Add(item.Build(stage.GetWordText(word)));
            var width = item.FitText();
            // In a row 1000 wide, pills of 400, 400 and 300 leave 580 and then 160, so the third
            // moves to the second row and leaves 680 there. The pill is measured in the row it was
            // first put in and only then moved.
            if (width > room && row + 1 < m_rows.Length)
            {
                item.Node.SetParent(m_rows[++row], keepWorldPlacement: false);
                room = Rect.Width;
            }
            room -= width + Spacing;
            if (Model.IsWordOpened(word)) item.SetCompletedState(LocalData.GetWordColor(index));
            m_items.Add(item);
        }
    }

    protected override void InternalInitialization() => LifeTimeDisposables.Add(Model.EventWordCompleted.Subscribe(OnWordCompleted));

    void OnWordCompleted(int index)
    {
        // A word reported before Show has made any pills is passed over quietly; once there are
        // pills, an index without one is logged.
        if (m_items.ElementAtOrDefault(index) is { } item) item.PlayCompletedAnimation(LocalData.GetWordColor(index), LocalData.Data.FillWordAnimationDelay);
        else if (m_items.Count > 0) WordsExcavationLogger.Crash($"Index {index} is out of range");
    }
}
