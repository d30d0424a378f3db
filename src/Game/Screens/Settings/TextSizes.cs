using Halvane;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Screens;

static class TextSizes
{
    /// <summary>Who wants larger letters on the board gets them here, too.</summary>
    /// <param name="id">What "FieldConfig" calls such a text.</param>
    public static Node SizedAsBoard(this Node text, string id)
    {
        var label = text.GetComponent<Glyphora>()!;
        label.AutoSize = true;
        text.Add(new TextSizeChangerWidget { m_targetText = label, m_id = id });
        return text;
    }
}
