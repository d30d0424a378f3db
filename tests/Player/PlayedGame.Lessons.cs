using System.Numerics;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Player;

// A player who does as the lessons say.
public sealed partial class PlayedGame
{
    /// <summary>Lessons are answered without the mouse.</summary>
    public bool UsesKeys { get; set; }

    /// <summary>Told what the screen says, just before each answer to a lesson.</summary>
    public event Action<string>? Answering;

    /// <summary>A lesson has the screen, or is about to take it.</summary>
    public bool IsInLesson => Container.TryResolve<TutorialManager>() is { IsTutorialActive: true };

    static IEnumerable<AbstractUiPanel> LessonPanels => Scene.FindAll<TutorialPanel>().Where(static panel => !((IExplanation)panel).IsArriving);

    /// <summary>Waits for a lesson, and goes through it and all that follow at once.</summary>
    public void FollowLessons()
    {
        WaitUntil(() => IsInLesson, "for a lesson");
        for (var frame = 0; IsInLesson; frame++)
        {
            if (frame > 10 * FramesPerSecond) throw new TimeoutException($"The lesson does not go on. {string.Join('\n', Errors)}");
            if (FollowLesson()) frame = 0;
            Step();
        }
    }

    /// <summary>Takes one step, if a lesson waits for one: reads on, or presses what the hand points at.</summary>
    public bool FollowLesson()
    {
        foreach (var panel in LessonPanels)
        {
            var popup = panel.Node.FindAllBelow<TutorialPopupWidget>().Find(static popup => popup.m_canvasGroup.Alpha == 1);
            var hand = panel.Node.FindAllBelow<TutorialHandWidget>().Find(static hand => hand.m_canvasGroup.Alpha == 1);
            if (hand is null && !IsOpen(popup?.m_tapToContinueButton)) continue;

            Answering?.Invoke(popup is null ? "" : Read(popup.m_messageText));
            var place = hand is null ? MiddleOf(panel.Node) : UiScreen.ToScreen(hand.Node.Position);
            if (!UsesKeys) Click(place);
            else Press(KeyAt(place));
            // The hand and the words of the answered step are still there for a moment.
            Wait(0.1);
            return true;
        }
        return false;
    }

    static Key KeyAt(Vector2 place) =>
        Find<BaseKeyboardController>()?.KeyboardButtons.FirstOrDefault(key => key.Transform.Contains(place)) is { } key
            ? Enum.Parse<Key>(key.Symbol, ignoreCase: true)
            : Key.Return;
}
