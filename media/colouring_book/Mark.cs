using System.Text.Json.Serialization;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>Something that the child has done to a page. It covers all earlier marks.</summary>
[JsonDerivedType(typeof(DrawnLine), "line")]
[JsonDerivedType(typeof(StampedPicture), "stamp")]
[JsonDerivedType(typeof(FilledArea), "fill")]
[JsonDerivedType(typeof(WipedPage), "wipe")]
public abstract record Mark
{
    /// <summary>Adds what shows the mark to a new node of the page.</summary>
    public abstract void Show(Node node, Shape shape);

    /// <summary>Paints the mark into a picture of the page. (0, 0) is the centre of the page.</summary>
    public abstract void Paint(SKCanvas canvas, Shape shape);

}
