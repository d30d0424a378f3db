using Zarnock.Engine.Input;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>
/// Presses a button when the player hits the back key, wherever a pointer could press it. Where that costs something, the first time only shows
/// where the key leads: many hit it without a thought.
/// </summary>
sealed class BackKey(Button button) : Component
{
    public Button Button => button;

    protected override void OnUpdate()
    {
        if (!InputState.Current.WentDown(Key.Escape) || !button.IsWithinReach()) return;
        if (button.IsFree() || EventSystem.Current?.SelectedNode == button.Node) button.Click();
        else button.Select();
    }
}
