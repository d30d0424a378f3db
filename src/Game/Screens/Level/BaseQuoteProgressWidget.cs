/*
 * Sets the level's title when the panel initializes its elements. A derived class writes the text
 * in InitializeProgress and can use GetTranslation to put a number into the localized term.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Game.App;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Screens;

/// <summary>Tells above the board which level it is.</summary>
public abstract class BaseQuoteProgressWidget : FadingGamePanelElement
{
    [Wired] internal Glyphora m_progressText = null!;
    internal string m_localizationKey = "Level N";

    public abstract void InitializeProgress(BaseLevelData levelData);

    public override void InitializeGamePanelElement(BaseLevelData levelData, bool isStartLevel) => InitializeProgress(levelData);

    protected virtual string GetTranslation(int number) => Terms.Translate(m_localizationKey, number);
}
