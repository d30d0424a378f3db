namespace Halvane;

/// <summary>The modifiers that show how markup looks. They belong to the text component while it shows an editor's text.</summary>
sealed class ChromeStyles
{
    readonly List<BaseModifier> bound = [];

    public void Bind(GlyphoraBase text, List<ChromeRule> chrome)
    {
        Release(modifier => !chrome.Exists(rule => rule.Style == modifier));
        foreach (var rule in chrome)
        {
            if (rule.Style is not { } style || bound.Contains(style)) continue;
            style.SetOwner(text, style.ChangeSink);
            bound.Add(style);
        }
        text.LayerOrder.Invalidate();
    }

    public void Release(Predicate<BaseModifier>? isMeant = null)
    {
        foreach (var modifier in bound.FindAll(isMeant ?? (static _ => true)))
        {
            modifier.Destroy();
            modifier.SetOwner(null, modifier.ChangeSink);
            bound.Remove(modifier);
        }
    }
}
