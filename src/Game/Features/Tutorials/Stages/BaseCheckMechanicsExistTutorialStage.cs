namespace Zarnock.Game.Features.Tutorials;

/// <summary>Ends the lesson where the level lacks what it teaches. It may come again.</summary>
public abstract class BaseCheckMechanicsExistTutorialStage : BoardTutorialStage
{
    protected abstract bool IsMechanicsExist();

    protected sealed override void Begin()
    {
        if (IsMechanicsExist()) Complete();
        else ForceExitTutorial();
    }
}
