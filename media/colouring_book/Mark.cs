using System.Text.Json.Serialization;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>A line, fill, stamp or erasure on a page of the colouring book. It is drawn on top of all earlier marks.</summary>
[JsonDerivedType(typeof(DrawnLine), "line")]
[JsonDerivedType(typeof(StampedPicture), "stamp")]
[JsonDerivedType(typeof(FilledArea), "fill")]
[JsonDerivedType(typeof(WipedPage), "wipe")]
public abstract record Mark
{
    /// <summary>Displays the mark by adding components to an empty node.</summary>
    public abstract void Show(Node node, Shape shape);

    /// <summary>Draws the mark onto a canvas. (0, 0) is the centre of the page.</summary>
    public abstract void Paint(SKCanvas canvas, Shape shape);
}
