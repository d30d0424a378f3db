/*
 * Translates a term into the text and brings up the widget that carries it, or with m_activate
 * false disposes the widget. It completes at once in both cases, so the words stay until another
 * such stage takes them away.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Shows words that stay while other steps are taken, or takes them away.</summary>
public sealed class GameplayTutorialShowTextStage : InstantTutorialStage
{
    internal bool m_activate = true;
    [Wired] internal GameplayTutorialTextWidget m_textWidget = null!;
    [Wired] internal Glyphora m_text = null!;
    internal string m_textLocalizationKey = "";

    protected override void Apply()
    {
        if (!m_activate)
        {
            m_textWidget.Dispose();
            return;
        }
        // The words are set before the widget fades in, so that it does not appear with earlier
        // ones.
        m_text.SetText(Terms.Translate(m_textLocalizationKey));
        m_textWidget.Initialize();
    }
}
