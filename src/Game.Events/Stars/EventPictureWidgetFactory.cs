/*
 * Makes a picture widget under a parent node from the id of a picture. The template is
 * instantiated through the container, and the points of the line come from a setting whose key is
 * built from the picture's GUID. The caller still has to set the progress with Initialize.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Stars;

public sealed class EventPictureWidgetFactory(CollectionPictureConfig pictures, Container container)
{
    /// <exception cref="KeyNotFoundException">The collection has no such picture.</exception>
    public EventPictureWidget CreatePicture(string id, Node parent)
    {
        // Checked before anything is built, so an unknown id leaves no empty widget on the parent.
        var picture = pictures.GetPictureItemConfig(id) ?? throw new KeyNotFoundException($"EventPictureWidgetFactory. Could not find picture at id {id}");
        var widget = container.Instantiate(Template.Of<EventPictureTemplate>(), parent);
        widget.InitializePicture(picture, GameSettings.Get<LinePicture>($"{nameof(LinePicture)}.{picture.EventPictureGUID}"));
        return widget;
    }
}
