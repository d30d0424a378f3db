/*
 * Lists the line looks in one byte; a default value is Solid.
 */
namespace Halvane;

public enum LineStyle : byte { Solid, Double, Dotted, Dashed, Wavy }
