namespace Halvane;

partial class GlyphoraBuffers
{
    static readonly byte noLigatures = FontFeatureRegistry.Register("-liga,-clig");

    readonly Dictionary<string, (IAttributeData Data, int References)> attributes = [];
    readonly Dictionary<string, AttributeChannel> attributeChannels = [];

    /// <summary>The feature set of each code point; null when no modifier sets any. May be longer than the text.</summary>
    public byte[]? FontFeatureIds => GetAttributeData<PooledArrayAttribute<byte>>(AttributeKeys.FontFeature) is { Count: > 0 } features
        && features.buffer.data.AsSpan(0, features.Count).ContainsAnyExcept((byte)0) ? features.buffer.data : null;

    /// <summary>Whether modifiers have a say in which glyphs the text gets or where its lines end.</summary>
    public bool HasSayInGlyphs
    {
        get
        {
            if (hiddenClusters.count > 0 || startMargins.count > 0 || segmentBreaks.count > 0 || layoutBlocks.count > 0 || FontFeatureIds is not null) return true;
            foreach (var key in attributes.Keys)
                if (key is AttributeKeys.Bold or AttributeKeys.Italic or AttributeKeys.Variation or AttributeKeys.Font or AttributeKeys.Language) return true;
            return false;
        }
    }

    public T? GetAttributeData<T>(string key) where T : class, IAttributeData =>
        attributes.TryGetValue(key, out var attribute) ? (T)attribute.Data : null;

    /// <summary>The values of an attribute, one for each code point; null when no modifier has any.</summary>
    public T[]? AttributeArray<T>(string key) => GetAttributeData<PooledArrayAttribute<T>>(key)?.buffer.data;

    /// <summary>Who gets it through here must release it once.</summary>
    public T GetOrCreateAttributeData<T>(string key) where T : class, IAttributeData, new()
    {
        var (data, references) = attributes.TryGetValue(key, out var known) ? known : (new T(), 0);
        if (data is not T attribute)
            throw new InvalidOperationException($"Two kinds of modifiers keep different data under the key '{key}'. One of them needs another.");
        attributes[key] = (data, references + 1);
        return attribute;
    }

    /// <summary>Binds a variable that holds no attribute yet.</summary>
    public void PrepareAttribute<T>(ref PooledArrayAttribute<T>? attribute, string key)
    {
        if (attribute is not null) return;
        attribute = GetOrCreateAttributeData<PooledArrayAttribute<T>>(key);
        attribute.Prepare(codepoints.count);
    }

    /// <summary>Starts all attributes over, for a new text.</summary>
    public void PrepareAttributes()
    {
        foreach (var (data, _) in attributes.Values) data.Prepare(codepoints.count);
    }

    /// <summary>Adds a set of font features to those that the code points have already. Where they disagree, it wins unless it yields.</summary>
    public void AddFontFeatures(TextRange range, byte featureSet, bool yields = false)
    {
        if (featureSet == 0 || range.length <= 0) return;
        var features = GetAttributeData<PooledArrayAttribute<byte>>(AttributeKeys.FontFeature);
        PrepareAttribute(ref features, AttributeKeys.FontFeature);
        byte last = 0, combined = featureSet;
        foreach (ref var feature in features!.WritableSpan(range))
        {
            if (feature != last) (last, combined) = (feature, yields ? FontFeatureRegistry.Combine(featureSet, feature) : FontFeatureRegistry.Combine(feature, featureSet));
            feature = combined;
        }
    }

    /// <summary>
    /// Has each letter drawn by itself, where neither its script nor its style demands more: "fi" in one glyph would be spaced as one letter.
    /// </summary>
    public void SeparateLetters(TextRange range) => AddFontFeatures(range, noLigatures, yields: true);

    /// <summary>The same for the letters on both sides of a place within a word, where their look changes or a line may end.</summary>
    public void SeparateLettersAt(int place)
    {
        if (place <= 0 || place >= codepoints.count || !UnicodeData.IsLetter(codepoints[place])) return;
        var before = codepoints[place - 1];
        if (WordSegmentationProcessor.IsWordCharacter(before) || UnicodeData.IsDefaultIgnorable(before)) SeparateLetters(new(place, 1));
    }

    /// <summary>One glyph can't stand on two lines.</summary>
    public void SeparateLettersAtHiddenBreaks()
    {
        for (var place = 0; codepoints.Span[place..].IndexOfAny(UnicodeData.SoftHyphen, UnicodeData.ZeroWidthSpace) is >= 0 and var next;)
            SeparateLettersAt(place += next + 1);
    }

    /// <summary>Lets go of one reference to an attribute; the last one takes the attribute and its channel along.</summary>
    public void ReleaseAttributeData(string key)
    {
        if (!attributes.TryGetValue(key, out var attribute)) return;
        if (attribute.References > 1)
        {
            attributes[key] = (attribute.Data, attribute.References - 1);
            return;
        }
        attributes.Remove(key);
        attribute.Data.Release();
        if (attributeChannels.Remove(key, out var channel)) channel.Release();
    }

    public void ReleaseAllAttributeData()
    {
        AttributeChannel[] channels = [.. attributeChannels.Values];
        attributeChannels.Clear();
        foreach (var channel in channels) channel.Release();
        foreach (var (data, _) in attributes.Values) data.Release();
        attributes.Clear();
    }

    /// <summary>Makes a modifier a holder of the key's channel. Null when the factory makes none.</summary>
    public AttributeChannel? ActivateChannel(string key, BaseModifier holder, GlyphoraBase owner, Func<AttributeChannel?>? factory)
    {
        if (factory is null) return null;
        if (!attributeChannels.TryGetValue(key, out var channel))
        {
            channel = factory();
            if (channel is null) return null;
            attributeChannels.Add(key, channel);
        }
        channel.Activate(key, holder, owner, this);
        return channel;
    }
}
