namespace Whale.Media.VideoPlayer;

static class ListButton
{
    const float Edge = 112, PictureWidth = 100;

    /// <summary>Gives a button the width of its list, and shrinks long text to fit.</summary>
    public static Button InList(this Button button, float width)
    {
        var label = button.Node.GetInChildren<Label>()!;
        (label.MaxWidth, label.Shrinks) = (width - Edge - (button.Node.GetInChildren<Picture>() != null ? PictureWidth : 0), true);
        return button.Sized(width, Theme.ControlHeight);
    }
}
