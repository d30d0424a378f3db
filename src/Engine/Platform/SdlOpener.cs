/*
 * Hands permitted addresses to the system through SDL; true means that the request was accepted,
 * not that a page has appeared.
 */
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

sealed class SdlOpener : IOpener
{
    public bool Open(string address)
    {
        if (!IOpener.IsAllowed(address))
        {
            Log.Warning("An address was not opened: only http, https and mailto ones are.");
            return false;
        }
        if (SDL_OpenURL(address)) return true;
        Log.Warning($"The address could not be opened: {SDL_GetError()}");
        return false;
    }
}
