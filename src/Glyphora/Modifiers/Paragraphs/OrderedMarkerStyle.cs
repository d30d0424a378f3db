/*
 * The ways in which a list can write an item's number.
 */
namespace Halvane;

public enum OrderedMarkerStyle { Decimal, LowerAlpha, UpperAlpha, LowerRoman, UpperRoman }
