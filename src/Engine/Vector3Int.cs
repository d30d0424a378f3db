/*
 * Three whole numbers, compared by value and changeable in place.
 */
namespace Zarnock.Engine;

public record struct Vector3Int(int X, int Y, int Z);
