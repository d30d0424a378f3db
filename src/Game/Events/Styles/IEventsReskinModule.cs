namespace Zarnock.Game.Events;

/// <summary>Has the styles of coming events on the device, and removes those that are not needed any more.</summary>
public interface IEventsReskinModule
{
    /// <param name="consistently">One after another instead of all at once.</param>
    Task LoadSkins(bool consistently);

    void ClearSkins();
    void LoadSkinForEvent(string eventName, string styleId);

    /// <summary>Unless another run still needs it.</summary>
    void TryRemoveSkin(string eventName, string styleId);
}
