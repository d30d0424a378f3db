namespace Halvane;

/// <summary>What a text is processed with. It is made before the first frame that shows the text, and is gone when that is disabled.</summary>
sealed class TextTools(GlyphoraBase text)
{
    bool isParserSubscribed;

    /// <summary>The text is letting go of everything: nothing is made meanwhile.</summary>
    public bool IsClosed { get; set; }

    public GlyphoraBuffers? Buffers { get; set; }
    public TextProcessor? Processor { get; private set; }
    public GlyphoraFontProvider? FontProvider { get; private set; }
    public GlyphoraMeshGenerator? MeshGenerator { get; private set; }

    /// <summary>Null for a text without styles: then all characters are text.</summary>
    public AttributeParser? Parser { get; set; }

    /// <summary>Makes what is missing. False when the text can't be processed.</summary>
    public bool TryPrepare()
    {
        if (IsClosed) return false;
        Processor ??= new(Buffers ??= new());
        EnsureParser();
        text.ResolveSource();
        Buffers!.EnsureRentBuffers(text.SourceLength);
        if (FontProvider is not null) return true;

        FontProvider = new(text.Font, text.FontStack, text.ShapingFontSize, GlyphoraSettings.FontNormalizeMetric, GlyphoraSettings.FontNormalizeTarget);
        if (FontProvider.PrimaryFont is null)
        {
            text.DeInit(isDestroying: false);
            return false;
        }
        SetMeshGenerator(new(FontProvider, Buffers));
        Processor.SetFontProvider(FontProvider);
        return true;
    }

    /// <returns>Whether there is a parser only now.</returns>
    public bool EnsureParser()
    {
        if (IsClosed) return false;
        var isNew = Parser is null && text.HasAnyStyles;
        if (isNew) MakeParser();
        if (Parser is not null && Processor is not null && !isParserSubscribed)
        {
            Processor.Parsed.Subscribe(Parser.Apply);
            isParserSubscribed = true;
        }
        return isNew;
    }

    void MakeParser()
    {
        Buffers ??= new();
        Parser = new(text);
        try
        {
            text.RuntimeStyles.AttachParser();
        }
        catch (Exception error)
        {
            var parser = Parser;
            Parser = null;
            try
            {
                parser.Release();
            }
            catch (Exception second)
            {
                throw new AggregateException(error, second);
            }
            throw;
        }
        text.RaiseStyleGraphChanged();
    }

    public void SetMeshGenerator(GlyphoraMeshGenerator? generator)
    {
        MeshGenerator = generator;
        text.OnMeshGeneratorChanged(generator);
    }

    public void ReleaseParser()
    {
        if (Parser is not { } parser) return;
        parser.Release();
        if (isParserSubscribed) Processor?.Parsed.Unsubscribe(parser.Apply);
        isParserSubscribed = false;
        Parser = null;
    }

    public void ReleaseProcessor()
    {
        Processor?.Dispose();
        Processor = null;
    }

    /// <summary>The fonts, and the mesh generator, which stands on them.</summary>
    public void ReleaseFonts()
    {
        FontProvider?.Dispose();
        FontProvider = null;
        if (MeshGenerator is not { } generator) return;
        try
        {
            SetMeshGenerator(null);
        }
        finally
        {
            generator.Dispose();
        }
    }
}
