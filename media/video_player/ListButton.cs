namespace Whale.Media.VideoPlayer;

static class ListButton
{
    /// <summary>Width of the space on both sides of the text, together.</summary>
    const float Padding = 112;

    /// <summary>Width of a picture beside the text, with its gap.</summary>
    const float PictureWidth = 100;

    /// <summary>Gives a button the width of its list, and shrinks long text to fit.</summary>
    public static Button InList(this Button button, float width)
    {
        var label = button.Node.GetInChildren<Label>()!;
        var hasPicture = button.Node.GetInChildren<Picture>() != null;
        label.MaxWidth = width - Padding - (hasPicture ? PictureWidth : 0);
        label.Shrinks = true;
        return button.Sized(width, Theme.ControlHeight);
    }
}
