using Zarnock.Engine.Composition;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Nothing else has come to the player since the last level, and the next has no lesson of its own.</summary>
public sealed class PopupHasRoomCondition : TutorialCondition
{
    [Inject] readonly IPopupAllowance m_allowance = null!;

    public override bool IsConditionHandled => m_allowance.HasRoom;
}
