using Zarnock.Engine.Input;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Player;

// A new player.
public sealed partial class PlayedGame
{
    public static bool IsInGuidedStart => Find<GameplayTutorialLanguagesPanel>() is not null;

    public void FollowGuideUntil(Func<bool> condition) => WaitUntil(() =>
    {
        if (condition()) return true;
        FollowGuide();
        return false;
    }, "in the guided start", seconds: 40);

    /// <summary>Does the next thing that the guided start asks for, if it asks for one.</summary>
    public bool FollowGuide()
    {
        if (Find<GameplayTutorialPanel>() is not { } panel) return false;
        if (IsOpen(panel.m_completeLevelButton)) return Answer(panel.m_completeLevelButton, Key.Return);
        if (Field.PrimarySelectedCell is { } cell)
        {
            var letter = cell.Data.SymbolData.ResultValue;
            return Answer(Find<BaseKeyboardController>()!.GetKeyboardButton(letter), UsesKeys ? Enum.Parse<Key>(letter, ignoreCase: true) : default);
        }
        return panel.m_fieldTutorialCanvasGroup.Alpha == 1 && Answer(Find<GameplayTutorialFieldController>()!.EmptyCells.First().m_button, Key.Return);
    }

    bool Answer(UiComponent? control, Key key)
    {
        if (!IsOpen(control)) return false;
        if (UsesKeys) Press(key);
        else Click(MiddleOf(control!.Node));
        return true;
    }
}
