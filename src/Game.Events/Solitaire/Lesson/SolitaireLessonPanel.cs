using Zarnock.Engine.Scenes;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Has the player lay one card, in the first level that has any.</summary>
public sealed class SolitaireLessonPanel : LevelLessonPanel
{
    protected override void OnTutorialEnded()
    {
        Scene.FindFirst<SolitaireDeckController>()?.SetInteractableKeysSymbol(true);
        base.OnTutorialEnded();
    }
}

public sealed class SolitaireLevelCondition : TutorialCondition
{
    public override bool IsConditionHandled => LevelDataProvider.CurrentData?.HasTag(SolitaireConstants.CardsTag) == true;
}
