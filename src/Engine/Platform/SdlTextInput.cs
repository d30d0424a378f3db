/*
 * Turns SDL's text input on and off for one window and tells it where the text stands; what is
 * typed then arrives as events in SdlInput.
 */
using SDL;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

sealed unsafe class SdlTextInput(SdlWindow window) : ITextInput
{
    public bool IsActive => SDL_TextInputActive(window.Handle);

    public void Start(bool isSecret = false)
    {
        if (!isSecret)
        {
            SDL_StartTextInput(window.Handle);
            return;
        }
        // The library reads the properties during the call, so they can be destroyed right after
        // it.
        var properties = SDL_CreateProperties();
        SDL_SetNumberProperty(properties, SDL_PROP_TEXTINPUT_TYPE_NUMBER, (long)SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT_PASSWORD_HIDDEN);
        SDL_StartTextInputWithProperties(window.Handle, properties);
        SDL_DestroyProperties(properties);
    }

    public void Stop() => SDL_StopTextInput(window.Handle);

    /// <summary>
    /// Turns pixels with y up into window units with y down: at a density of 2, in a window 1000
    /// pixels high, a YMax of 900 gives y = 50.
    /// </summary>
    public void SetArea(Rect pixels, float caretX)
    {
        var density = window.PixelDensity;
        var area = new SDL_Rect
        {
            x = (int)(pixels.X / density),
            y = (int)((window.PixelSize.Y - pixels.YMax) / density),
            w = (int)MathF.Ceiling(pixels.Width / density),
            h = (int)MathF.Ceiling(pixels.Height / density),
        };
        SDL_SetTextInputArea(window.Handle, &area, (int)(caretX / density));
    }

    public void ResetComposition() => SDL_ClearComposition(window.Handle);
}
