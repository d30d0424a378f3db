using Zarnock.Engine.Scenes;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Rewards;

/// <summary>Flies to the hint button, whose hints open more from then on.</summary>
public sealed class HintBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<HintController>() is not { } hints) return false;
        await Reveal();
        await FlyTo(hints.ButtonRect.Node.Middle());
        hints.ActivateHint(Config.BoosterType == EGameBoosterType.VelkHint ? EHintType.SameCiphersHint : EHintType.TripleHint);
        return true;
    }
}
