namespace Halvane;

public partial class GlyphoraFont
{
    // A font with a style of its own lends it to the fonts that stand in for it: a styled fallback is another font's face in this one's style.
    partial class Core
    {
        readonly Core? styleSource;
        readonly Core? styledFallbackSource;
        readonly float styleBaseScale = 1;
        readonly Lock styledFallbacksLock = new();
        Dictionary<int, Core>? styledFallbacks;

        /// <summary>Wears the style of one font over the face of another.</summary>
        Core(Core unstyled, Core styleSource)
        {
            // The source is shared by reference, while the backend and the outline source are
            // retained: the catch block has to give those two back when a later step throws.
            fontSource = unstyled.fontSource;
            try
            {
                fontBackend = unstyled.fontBackend?.Retain();
                glyphOutlineSource = unstyled.glyphOutlineSource?.Retain();
                faceInfoField = unstyled.faceInfoField;
                nameField = unstyled.nameField;
                unitsPerEmField = unstyled.unitsPerEmField;
                axisDefaults = unstyled.axisDefaults;
                axes = new(this, axisDefaults);
                pixelsPerEmField = unstyled.pixelsPerEmField;
                isSystemFont = unstyled.isSystemFont;
                // Tile size and detail are copied once, because their getters read the core's own
                // fields. A change of either on the asset replaces its runtime instead of writing
                // into the living core.
                tileSizeOffsetField = styleSource.tileSizeOffsetField;
                sdfDetailMultiplierField = styleSource.sdfDetailMultiplierField;
                snapToPixelGridField = styleSource.snapToPixelGridField;
                this.styleSource = styleSource;
                styledFallbackSource = unstyled.SystemFontSource;
                styleBaseScale = unstyled.StoredScale is var scale and > 0 ? scale : 1;
                Register();
            }
            catch
            {
                glyphOutlineSource?.Dispose();
                fontBackend?.Dispose();
                fontBackend = null;
                throw;
            }
        }

        /// <summary>The operating system's font behind this one.</summary>
        internal Core? SystemFontSource => styledFallbackSource ?? (isSystemFont ? this : null);

        internal Core? StyleSource => styleSource;

        Core Style => styleSource ?? this;
        float StoredScale => styleSource is null ? fontScaleField : styleSource.fontScaleField * styleBaseScale;

        public float FontScale
        {
            get => StoredScale is var scale and > 0 ? scale : 1;
            set => fontScaleField = value > 0 ? value : 1;
        }

        /// <summary>Degrees of synthetic slant.</summary>
        public float ItalicStyle
        {
            // A stored 0 reads as 30 degrees, which is why HasDefaultStyle accepts both.
            get => Style.italicStyleField is var slant && slant == 0 ? DefaultItalicStyle : slant;
            set => italicStyleField = value;
        }

        public bool ParticipatesInNormalization
        {
            get => Style.participatesInNormalizationField;
            set => participatesInNormalizationField = value;
        }

        /// <summary>Extra spacing in font units.</summary>
        public int SpacingOffset { get => Style.spacingOffsetField; set => spacingOffsetField = value; }

        /// <summary>The width of a space in font units; negative for the font's own.</summary>
        public int SpaceAdvance { get => Style.spaceAdvanceField; set => spaceAdvanceField = value; }

        public float FakeBoldWeight { get => Style.fakeBoldWeightField; set => fakeBoldWeightField = value; }
        public bool SnapToPixelGrid { get => Style.snapToPixelGridField; set => snapToPixelGridField = value; }

        bool HasDefaultStyle =>
            fontScaleField == 1 && sdfDetailMultiplierField == 1 && tileSizeOffsetField == 0 && participatesInNormalizationField
            && italicStyleField is 0 or DefaultItalicStyle && spacingOffsetField == 0 && spaceAdvanceField == SpaceAdvanceUnset && fakeBoldWeightField == 0;

        /// <summary>Another font as it looks when it stands in for this one.</summary>
        internal Core? GetStyledFallback(Core? unstyled)
        {
            var root = this;
            while (root.styleSource is { } next) root = next;
            // A style with nothing to lend needs no extra core: the caller gets the unstyled font
            // itself.
            if (unstyled is null || root.HasDefaultStyle) return unstyled;

            var key = unstyled.GetCachedInstanceId();
            lock (root.styledFallbacksLock)
            {
                root.styledFallbacks ??= [];
                if (!root.styledFallbacks.TryGetValue(key, out var fallback)) root.styledFallbacks[key] = fallback = new Core(unstyled, root);
                return fallback;
            }
        }

        void ClearStyledFallbacks(bool disposing)
        {
            Core[] fallbacks;
            lock (styledFallbacksLock)
            {
                if (styledFallbacks is null) return;
                // Copied out so that the lock is not held while the cores are disposed or cleared.
                fallbacks = [.. styledFallbacks.Values];
                styledFallbacks.Clear();
            }
            foreach (var fallback in fallbacks)
                if (disposing) fallback.Dispose();
                else fallback.ClearDynamicData();
        }

        void ClearStyledFallbackFor(Core? unstyled)
        {
            if (unstyled is null) return;
            Core? removed = null;
            lock (styledFallbacksLock) styledFallbacks?.Remove(unstyled.GetCachedInstanceId(), out removed);
            removed?.ClearDynamicData();
        }
    }
}
