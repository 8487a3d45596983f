using Whale.Media.ColouringBook;
using static Whale.Tests.Media.TestBook;

namespace Whale.Tests.Media;

public sealed class ColouringZoomTests : IDisposable
{
    readonly TestBook book = new();

    /// <summary>Screen points per page unit while the whole page is visible.</summary>
    readonly float normalScale;

    public ColouringZoomTests() => normalScale = Scale;

    float Scale => book.ToScreen(new(1, 0)).X - book.ToScreen(Center).X;

    public void Dispose() => book.Dispose();

    // ---- Two fingers ----

    [Theory]
    [InlineData(Bucket)]
    [InlineData(Pencil)]
    [InlineData(Stamp)]
    public void Two_fingers_enlarge_the_page_and_leave_no_mark(int tool)
    {
        book.Take(tool).Play.Touch(1, book.ToScreen(new(-1, 0))).Touch(2, book.ToScreen(new(1, 0)));
        Assert.False(book.Play.Get<CameraZoom>().IsEnlarged);

        // The distance between the fingers doubles, which enlarges the page by a factor of about 1.6.
        book.Play.Touch(2, book.ToScreen(new(3, 0))).Wait(3);
        Assert.InRange(Scale, normalScale * 1.5f, normalScale * 1.7f);

        // Moving the first finger back and forth must not draw either.
        var cornerOfScreen = Vector2.Zero;
        var centerOfPage = book.ToScreen(Center);
        for (var i = 0; i < 10; i++) book.Play.Touch(1, cornerOfScreen).Touch(1, centerOfPage);
        book.Play.Lift(2).Lift(1);
        Assert.Equal(0, book.Page.Count);
    }

    // ---- The mouse ----

    [Fact]
    public void The_wheel_enlarges_the_page_around_the_pointer_up_to_a_limit()
    {
        const float maxMagnification = 2.5f;
        var point = new Vector2(3, 2);
        var pointer = EnlargeAround(point);
        Assert.True(Vector2.Distance(pointer, book.ToScreen(point)) < 1);
        Assert.Equal(maxMagnification * normalScale, Scale, tolerance: 1f);
    }

    [Fact]
    public void The_right_mouse_button_drags_an_enlarged_page()
    {
        const int distance = 195;
        var point = new Vector2(3, 2);
        var pointer = EnlargeAround(point);
        DragToTheLeft(pointer, distance);
        Assert.Equal(pointer.X - distance, book.ToScreen(point).X, tolerance: 1f);
        Assert.Equal(0, book.Page.Count);
    }

    [Fact]
    public void An_enlarged_page_can_only_be_dragged_until_its_edge_is_visible()
    {
        var rightEdge = new Vector2(Shape.Size.X / 2, 0);
        var normalEdgeX = book.ToScreen(rightEdge).X;
        var pointer = EnlargeAround(new(3, 2));
        DragToTheLeft(pointer, distance: 1000);
        book.Play.World.Input.Release(Key.RightMouseButton);
        book.Play.Wait(1);
        Assert.Equal(normalEdgeX, book.ToScreen(rightEdge).X, tolerance: 1f);
    }

    [Fact]
    public void A_button_shows_the_whole_page_again()
    {
        EnlargeAround(new(3, 2));
        book.Play.Tap("Whole page").Wait(3);
        Assert.Equal(normalScale, Scale, tolerance: 1f);
    }

    /// <summary>Turns the mouse wheel as far as it has an effect. Returns the position of the pointer on the screen.</summary>
    Vector2 EnlargeAround(Vector2 point)
    {
        var pointer = book.ToScreen(point);
        book.Play.MoveTo(pointer).World.Input.TurnWheel(20);
        book.Play.Wait(2);
        return pointer;
    }

    /// <summary>Drags the page by this many screen points. The button stays pressed, because the page glides on after its release.</summary>
    void DragToTheLeft(Vector2 pointer, int distance)
    {
        const int step = 5;
        book.Play.World.Input.Press(Key.RightMouseButton);
        for (var moved = 0; moved <= distance; moved += step) book.Play.MoveTo(pointer - new Vector2(moved, 0));
    }
}
