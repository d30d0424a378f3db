/*
 * Builds the folding groups of picture tiles for tabs that show event pictures. Tile makes one
 * picture with its button, and Group puts such tiles in a grid under a heading, ready to be
 * returned as rows from MakeRows. Whether a group is open is kept in Preferences under its key,
 * read when the group is built and written at each tap.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>Remembers which groups of pictures the player has folded away.</summary>
public static class RegularEventTabStateProvider
{
    /// <summary>
    /// A group that was never tapped has no entry and counts as open.
    /// </summary>
    public static bool IsTabOpened(string groupKey) => Preferences.GetString($"tab_{groupKey}", "true") == "true";

    public static void SetTabOpenedState(string groupKey, bool isOpen) => Preferences.SetString($"tab_{groupKey}", isOpen ? "true" : "false");
}

/// <summary>A tab with pictures from events, in groups that fold.</summary>
public abstract class BaseEventTabWidget : BaseCollectionTabWidget
{
    /// <summary>
    /// Set by CollectionPanelTemplate, which gives the same view to each tab of this kind.
    /// </summary>
    [Wired] internal CollectionPictureView m_pictureView = null!;

    [Inject] protected CollectionController CollectionController { get; private set; } = null!;
    [Inject] protected EventSettingsConfig EventSettingsConfig { get; private set; } = null!;

    /// <summary>The heading, and the pictures that it shows and hides.</summary>
    protected static IEnumerable<Node> Group(string key, string titleKey, string year, Color color, IEnumerable<Node> tiles)
    {
        var pictures = CollectionTiles.Grid(tiles);
        var (arrow, button) = (Kit.Icon("chevron-right", UiRect.Box(48, 48, -60, anchor: Anchor.Right, pivot: Anchor.Center)), new Button { Transition = ControlTransition.None });
        var header = Kit.Plate(UiRect.Box(CollectionTiles.RowWidth, 104), color, Kit.Ink.WithAlpha(0.1f), 4, 36,
            Kit.Text(Terms.Translate(titleKey), 38, FontWeight.Bold, rect: UiRect.Fill(left: 40, right: 240), alignment: HorizontalAlignment.Left).OneLine(),
            Kit.Text(year, 34, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(120, 60, -100, anchor: Anchor.Right)),
            arrow);
        header.Name = key;
        header.Add(button);

        // One activity switches the grid and turns the arrow, so the two can't disagree.
        var unfolding = new RootActivity(
            new SceneObjectActivity { m_targetSource = pictures }, new TransformActivity { m_targetSource = arrow, m_rotations = new(new(0, 0, -90), default) });
        unfolding.SetActive(RegularEventTabStateProvider.IsTabOpened(key));
        button.Clicked += () =>
        {
            // Two years of one event share their key, but each folds by itself.
            RegularEventTabStateProvider.SetTabOpenedState(key, !pictures.ActiveSelf);
            // Must follow the saving. Both lines negate the current state: an open grid stores
            // "false" and then folds. The other way round, the opposite would be stored.
            unfolding.SetActive(!pictures.ActiveSelf);
        };
        // The heading is a sibling of the grid, not its parent or child, so it stays to be tapped
        // when the grid is hidden.
        return [header.Lit(36), pictures];
    }

    /// <summary>A tap shows the picture large.</summary>
    /// <param name="eventName">Tells where the picture lies.</param>
    protected Node Tile(string pictureId, string eventName, Color ground)
    {
        // The id must have a config and be owned, as those from the GetAllUnlocked lists are; any
        // other ends in a null reference exception here or on the next lines.
        var picture = CollectionController.GetPictureItemConfig(pictureId)!;
        var date = CollectionTiles.Date(CollectionController.GetCollectionPictureStorageItem(pictureId)!.ReceiveDate);
        var tile = CollectionTiles.Tile(ground, picture.IllustrationTitle, picture.TitleColor, date,
            CollectionTiles.Picture(Injected(new CollectionPictureWidget(eventName, picture.IllustrationCollectionName))));
        var button = new Button { Transition = ControlTransition.None };
        // The lambda reads m_pictureView at the tap, so the field need not be set when the tile is
        // made.
        button.Clicked += () => m_pictureView.Show(eventName, picture, date);
        tile.Add(button);
        return tile.Lit(36);
    }
}
