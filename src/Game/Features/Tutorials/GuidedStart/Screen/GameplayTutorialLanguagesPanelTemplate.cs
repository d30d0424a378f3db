/*
 * Builds the language panel with its dropdown at the top left, transparent and closed to clicks
 * until the panel's ShowDropdownWidget fades it in.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Tutorials;

sealed class GameplayTutorialLanguagesPanelTemplate : Template<GameplayTutorialLanguagesPanel>
{
    protected override Node Build(GameplayTutorialLanguagesPanel panel)
    {
        // One more than the order of the tutorial panel, which takes Kit.ScreenOrder itself.
        panel.m_layerOrder = Kit.ScreenOrder + 1;
        return new("GameplayTutorialLanguagesPanel", rect: UiRect.Fill())
        {
            panel,
            (panel.m_dropdownCanvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
            Kit.Dropdown(UiRect.Box(380, 112, 40, -56, Anchor.TopLeft), "globe", out panel.m_dropdownWidget),
        };
    }
}
