using Halvane;

namespace Outside;

/// <summary>Pictures of a library among the letters, each as an image of its own, so that a screen can do with it what it does with any other.</summary>
public sealed class PictureModifier(GlyphoraSprites library) : InlineObjectModifier<InlineSprite, SpriteImageWrapper, InlineSpriteOverride>
{
    readonly AssetSpriteProvider provider = new() { Asset = library };

    protected override INamedCatalog<InlineSprite>? Catalog => provider;

    protected override bool HasRenderable(InlineSprite entry) => entry.Sprite is not null;

    protected override void ConfigureWrapper(SpriteImageWrapper wrapper, InlineSprite entry, int cluster) =>
        (wrapper.Sprite, wrapper.Color, wrapper.PreserveAspect) = (entry.Sprite, entry.Color, entry.PreserveAspect);
}
