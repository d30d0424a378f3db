using Zarnock.Engine.Composition;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>Explains the level that is played. The guided start promises that it is there, and so it always is.</summary>
public sealed class TutorialCardsOpenButton : UIAnimatedButtonWidget
{
    [Inject] GameplayInfoProvider GameplayInfoProvider { get; set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        AddListener(() => GameplayInfoProvider.GetGameplayInfo().ShowInfo());
    }
}
