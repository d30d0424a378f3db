/*
 * Draws one word to be found as a pill that is as wide as its text. Build must come first, since
 * it sets the text and shape that the other methods use; after it FitText sets the real width, and
 * the colour comes either at once or with a short pop.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationGoalItem : UiComponent
{
    public const float Height = 96;
    const float Padding = 36;

    Glyphora m_textSource = null!;
    Shape m_back = null!;

    internal Node Build(string word)
    {
        // The width of 200 holds only until FitText replaces it with the measured text plus 36 on
        // each side.
        var pill = Kit.Pill(UiRect.Box(200, Height), Kit.Text("", 46, out m_textSource, FontWeight.Bold));
        m_textSource.WordWrap = false;
        m_textSource.SetText(word);
        m_back = pill.GetComponent<Shape>()!;
        pill.Add(this);
        return pill;
    }

    /// <returns>Its width.</returns>
    public float FitText() => (Rect.SizeDelta = new(m_textSource.MeasureText().X + 2 * Padding, Height)).X;

    public void SetCompletedState(Color color) => m_back.Color = color;

    public void PlayCompletedAnimation(Color color, float delay) =>
        new Sequence(this).AppendPause(delay).Append(() => SetCompletedState(color)).Append(Node.ScaleTo(1.12f, 0.12f)).Append(Node.ScaleTo(1, 0.18f));

    protected override void OnDestroyed() => Tweens.Kill(this);
}
