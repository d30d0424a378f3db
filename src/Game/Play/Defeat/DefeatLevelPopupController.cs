using Zarnock.Engine;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Play.Defeat;

/// <summary>Asks the player what is to become of a lost level.</summary>
public interface IDefeatLevelPopup
{
    void Show(BaseEndgameController endgameController);
}

[Unfinished("popups: every lost level begins anew")]
public sealed class DefeatLevelPopupController : IDefeatLevelPopup
{
    public void Initialize(EFieldCounterType counterType) { }
    public void Show(BaseEndgameController endgameController) => endgameController.LooseLevel();
}
