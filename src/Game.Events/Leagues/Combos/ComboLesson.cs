using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.Leagues;

/// <summary>Comes in the middle of a level, with the first combo, whose time stands still meanwhile.</summary>
public sealed class ComboLessonPanel : LevelLessonPanel
{
    [Inject] readonly IComboModuleCore m_combo = null!;

    protected override void OnTutorialEnded()
    {
        m_combo.Timer.SetFreezeTimerStatus(false);
        base.OnTutorialEnded();
    }
}

sealed class ComboLessonTemplate() : LevelLessonTemplate<ComboLessonPanel>("Combo")
{
    protected override IEnumerable<TutorialStage> Lesson() =>
        [new TutorialComboFreezeTimerStage { m_isFreezeTimer = true }, .. Step(1, "combo", Lighting<FadeComboStage>(Say("lesson.combo")))];
}

/// <summary>Darkens the screen but for the combo and the points that it multiplies.</summary>
public sealed class FadeComboStage : OverlayTutorialStage
{
    protected override void Begin()
    {
        if (!m_isShow) m_fadeWidget.Close(TutorialHoles.Ui);
        else if (Scene.FindFirst<ComboWidget>()?.Node.Parent?.Rect is { } tile)
        {
            m_fadeWidget.AddHole(TutorialHoles.Ui, tile, tile.Size + TutorialHoles.Margin);
            m_fadeWidget.Show();
        }
        Complete();
    }
}

/// <summary>Each combo: the first may come when its lesson can't.</summary>
public sealed class TutorialComboActivatedTracker : SignalEventTracker<ComboActiveStatusChangedSignal>
{
    protected override void OnSignal(ComboActiveStatusChangedSignal signal)
    {
        if (signal.IsActive) OnTutorialTracked();
    }
}

/// <summary>A lesson that had to wait for another would speak of a combo that is gone.</summary>
public sealed class ComboActiveCondition : TutorialCondition
{
    [Inject] readonly IComboModuleCore m_combo = null!;

    public override bool IsConditionHandled => m_combo.GetCurrentComboValue() >= 0;
}

public sealed class TutorialComboFreezeTimerStage : InstantTutorialStage
{
    internal bool m_isFreezeTimer;

    protected override void Apply() => Container.Resolve<IComboModuleCore>().Timer.SetFreezeTimerStatus(m_isFreezeTimer);
}
