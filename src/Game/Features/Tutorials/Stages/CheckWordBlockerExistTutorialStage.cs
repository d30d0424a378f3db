/*
 * Lets the lesson go on only if some word has a WordBlocker.
 */
namespace Zarnock.Game.Features.Tutorials;

public sealed class CheckWordBlockerExistTutorialStage : BaseCheckMechanicsExistTutorialStage
{
    protected override bool IsMechanicsExist() => Words.Exists(static word => word.WordBlocker is not null);
}
