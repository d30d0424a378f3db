/*
 * Writes a text with a growing row of dots to a label, driven by a routine that StartAnimation
 * restarts and StopAnimation ends. The text before the dots is translated once, in OnAwake.
 */
using System.Collections;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Flow;

/// <summary>Lets dots grow at the end of a text: something goes on.</summary>
public sealed class TextDotAnimation : Component
{
    const char Dot = '.';

    [Wired] internal Glyphora m_targetText = null!;
    /// <summary>The dots follow the text of <see cref="m_localizationKey"/>. False shows dots only.</summary>
    internal bool m_hasLocalizedText = true;
    internal string m_localizationKey = "";
    internal int m_dotCount = 3;
    internal float m_delayBetweenDots = 0.5f, m_startDelay;
    internal bool m_isLoop = true;

    string m_text = "";
    Routine? m_routine;

    public void StartAnimation()
    {
        // Without this, two routines would write to the same label in turn.
        m_routine?.Stop();
        if (m_hasLocalizedText) m_targetText.SetText(m_text);
        m_routine = StartRoutine(AddDots());
    }

    public void StopAnimation()
    {
        m_routine?.Stop();
        m_targetText.SetText("");
    }

    protected override void OnAwake()
    {
        if (m_hasLocalizedText) m_targetText.SetText(m_text = Terms.Translate(m_localizationKey));
    }

    IEnumerator AddDots()
    {
        yield return m_startDelay;
        // With the defaults, one, two and three dots stand for 0.5 seconds each, then the bare
        // text for another 0.5. Without the loop, a single round runs and ends on the bare text.
        do
        {
            for (var i = 1; i <= m_dotCount; i++)
            {
                m_targetText.SetText(m_text + new string(Dot, i));
                yield return m_delayBetweenDots;
            }
            m_targetText.SetText(m_text);
            if (m_isLoop) yield return m_delayBetweenDots;
        }
        while (m_isLoop);
    }
}
