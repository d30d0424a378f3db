/*
 * Serves an image whose item is reused for changing data: LoadIcon cancels the load before it, and
 * Load passes the token to each of its waits.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Keeps asking for the picture of a theme until it has come, or another is wanted.</summary>
public sealed class QuoteChoiceSpinIconLoaderWidget : UiComponent
{
    internal float m_loadDelay = 5;

    CancellationTokenSource? m_loading;

    [Inject] QuoteChoiceContentLoader Content { get; set; } = null!;

    public void LoadIcon(string iconId, Image image, Glyphora? title)
    {
        m_loading?.Cancel();
        // An empty id only stops the former load and leaves the image as the caller set it.
        if (iconId != "") Load(iconId, image, title, (m_loading = new()).Token).Forget();
    }

    protected override void OnDestroyed() => m_loading?.Cancel();

    async Task Load(string iconId, Image image, Glyphora? title, CancellationToken token)
    {
        // Null means not there yet, so it asks again after m_loadDelay seconds, without a limit
        // but the token.
        Sprite? sprite;
        while ((sprite = await Content.TryLoadIcon(iconId, token)) is null) await Wait.Seconds(m_loadDelay, token);

        (image.Sprite, image.Color) = (sprite, Color.White);
        if (title is not null && await Content.TryLoadVisualData(iconId, token) is { } look) title.Color = look.TitleColor;
    }
}
