using System.Text.Json.Serialization;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>Something that the child did to a page. It lies over all that was done before.</summary>
[JsonDerivedType(typeof(DrawnLine), "line")]
[JsonDerivedType(typeof(StampedPicture), "stamp")]
[JsonDerivedType(typeof(FilledArea), "fill")]
[JsonDerivedType(typeof(WipedPage), "wipe")]
public abstract record Mark
{
    /// <summary>Lets a new node of the page show it.</summary>
    public abstract void Show(Node node, Shape shape);

    /// <summary>Paints it around (0, 0) into a picture of the page.</summary>
    public abstract void Paint(SKCanvas canvas, Shape shape);

}
