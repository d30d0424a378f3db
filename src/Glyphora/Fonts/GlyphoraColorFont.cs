/*
 * Declares a sealed kind of GlyphoraFont that adds no members.
 */
using Zarnock.Engine;

namespace Halvane;

[Unfinished("colour glyphs are not drawn yet")]
public sealed class GlyphoraColorFont : GlyphoraFont;
