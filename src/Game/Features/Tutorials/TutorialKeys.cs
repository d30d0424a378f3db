using Zarnock.Engine.Input;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>How lessons are answered without a mouse.</summary>
static class TutorialKeys
{
    static InputState Input => InputState.Current;

    public static bool WantsToGoOn => Input.SubmitWentDown || Input.CancelWentDown;

    /// <summary>Enter, or any of the keys that lead from cell to cell.</summary>
    public static bool WantsToFollowHand =>
        Input.SubmitWentDown || Input.WentDown(Key.Tab) || Input.WentDown(Key.LeftArrow) || Input.WentDown(Key.RightArrow);
}
