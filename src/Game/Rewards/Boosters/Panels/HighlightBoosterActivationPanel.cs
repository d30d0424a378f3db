using Zarnock.Engine.Scenes;
using Zarnock.Game.Play;

namespace Zarnock.Game.Rewards;

/// <summary>Cells of the selected number light up from now on.</summary>
public sealed class HighlightBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field) return false;
        await Reveal();
        await Play(BoosterFlights.Highlight(m_linesContainer, Origin, field));
        return true;
    }
}
