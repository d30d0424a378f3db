/*
 * Puts a row about the cards into the tutorial that RegularEventTutorialPanelTemplate.Of lays out
 * for the chest. The panel has no behaviour of its own; it is a type of its own so that it can be
 * shown and hidden by that type.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Chest;

/// <summary>The rules of the chest while it also holds a pack of cards.</summary>
public sealed class ChestAlbumEventTutorialPanel : RegularEventTutorialPanel;

sealed class ChestAlbumEventTutorialPanelTemplate : Template<ChestAlbumEventTutorialPanel>
{
    protected override Node Build(ChestAlbumEventTutorialPanel panel) => RegularEventTutorialPanelTemplate.Of(panel, new Node("Cards", rect: UiRect.Box(100, 130))
    {
        new ChestAlbumRewardWidget().Build(UiRect.Box(140, 100, 30, anchor: Anchor.Left)),
        Kit.Text("album.in_chest", 38, color: Kit.SoftInk, rect: UiRect.Fill(left: 206), alignment: HorizontalAlignment.Left).WithEvenLines(),
    });
}
