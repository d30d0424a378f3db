/*
 * Asks the current level mode for its own defeat controller, and falls back to the one for
 * mistakes when the mode names none or its maker returns null.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Makes a new controller for every defeat.</summary>
public sealed class DefeatLevelFactory(Container container, LevelModes modes, LevelModeProvider levelModeProvider)
{
    public IDefeatLevelController CreateDefeatLevelController() =>
        modes[levelModeProvider.GetCurrentLevelMode()].Defeat?.Invoke(container) ?? container.Create<OutOfMistakesDefeatLevelController>();
}
