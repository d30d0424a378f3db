/*
 * Teaches the hint button with a text that stays up until the hint is clicked. The stages come
 * from Lesson(), but the text they show is created in Build, which connects the two afterwards.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The guided start has no hints. They are shown in the first level after it.</summary>
public sealed class HintLessonPanel : LevelLessonPanel;

sealed class HintLessonTemplate() : LevelLessonTemplate<HintLessonPanel>("Hint")
{
    protected override Node Build(HintLessonPanel panel)
    {
        // Must run first: the loop below needs the stages that are in the panel by then.
        var root = base.Build(panel);
        var words = new GameplayTutorialTextWidget();
        root.Add(new Node("Words", active: false, rect: UiRect.Fill())
        {
            words,
            (words.m_canvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
            TutorialPopupTemplate.Speech(UiRect.Box(980, 200, 0, 810, Anchor.Bottom), "", out var text),
        });
        // Reaches both text stages, the one that shows the words and the one that takes them away,
        // so they work on the same widget.
        foreach (var stage in panel.m_stages.OfType<GameplayTutorialShowTextStage>()) (stage.m_textWidget, stage.m_text) = (words, text);
        return root;
    }

    protected override IEnumerable<TutorialStage> Lesson() => Step(1, "hint", Lighting<GameplayTutorialFadeHintStage>(
        new GameplayTutorialShowTextStage { m_textLocalizationKey = "lesson.hint" },
        new GameplayTutorialHintClickStage(),
        new GameplayTutorialShowTextStage { m_activate = false }));
}
