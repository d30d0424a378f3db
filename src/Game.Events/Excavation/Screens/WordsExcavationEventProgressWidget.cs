using Halvane;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Tells how many words are found, of how many. The first number stands out while words are left.</summary>
public sealed class WordsExcavationEventProgressWidget : BaseEventEnterProgressWidget
{
    [Inject] IWordsExcavationProgressProvider Progress { get; set; } = null!;

    public override void ShowWidget(EventStorageData data) => UpdateProgressView(Progress.GetOpenedWordsCount(), Progress.GetTotalWordsCount());

    public override void PreInitialize(EventScheduleData entry) => m_progressText.SetText("");

    protected override void UpdateProgressView(int current, int max) =>
        m_progressText.SetText(Terms.Translate(m_localizationKey, current < max ? $"<color=#FFE3A6>{current}</color>" : current, max));

    protected override void OnAwake() => m_progressText.Styles.Add(Style.Tag(new ColorModifier(), "color"));
}
