using Zarnock.Engine.Input;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>How lessons are answered without a mouse.</summary>
static class TutorialKeys
{
    static InputState Input => InputState.Current;

    public static bool WantsToGoOn => Input.PressWentDown || Input.CancelWentDown;

    /// <summary>Enter, or any of the keys that lead from cell to cell.</summary>
    public static bool WantsToFollowHand =>
        Input.SubmitWentDown || Input.WentDown(Key.Tab) || Input.WentDown(Key.LeftArrow) || Input.WentDown(Key.RightArrow);

    /// <summary>Who types the letter at once has understood which cell is meant.</summary>
    public static bool HasTyped
    {
        get
        {
            for (var i = 0; i < Input.Events.Count; i++)
                if (Input.Events[i] is { Kind: InputEventKind.KeyDown } key && (key.Label != "" || key.Key is >= Key.A and <= Key.Z)) return true;
            return false;
        }
    }
}
