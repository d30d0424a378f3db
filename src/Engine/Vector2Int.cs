/*
 * A pair of whole numbers, compared by value and changeable in place.
 */
namespace Zarnock.Engine;

public record struct Vector2Int(int X, int Y);
