using Zarnock.Engine;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Services;

public sealed class ChangeLanguagePanelData : UIPanelData
{
    public bool FromMainMenu { get; init; }
}

/// <summary>Lets the player choose a language.</summary>
[Unfinished("all of it; there is no choice yet")]
public sealed class ChangeLanguagePanel : UiPanelAnimated<ChangeLanguagePanelData>;

/// <summary>Tells that the language can't be changed in the middle of a level.</summary>
[Unfinished("all of it; there is no choice yet")]
public sealed class FakeChangeLanguagePanel : UIPanelAnimated, IGameplayPauseElement;
