namespace Whale.Frame;

/// <summary>A picture that shows new children and their parents how the training works. It can be saved as a file.</summary>
public sealed class TrNewUserGuidePanel : Component
{
    /// <summary>The guide is shown to children who have earned less experience than this.</summary>
    const int ExperienceThreshold = 50;

    bool isFirstDay;

    public Node guidePanel = null!;
    public required Picture guideImage;
    public required Button closeButton, saveButton;
    public required OvWeakVisionSwitchPanel visionTypePanel;

    protected override void OnCreate()
    {
        closeButton.OnClick(HideGuide);
        saveButton.OnClick(OnSaveButtonClick);
    }

    public bool ShouldShowGuide => Users.CurrentUser is { } user && user.Experience < ExperienceThreshold;

    public void ShowGuide()
    {
        // Check the experience points now, because a reward may increase them while the guide is open.
        isFirstDay = Users.CurrentUser is { Experience: 0 };
        guidePanel.Show();
    }

    protected override bool OnBack()
    {
        if (!guidePanel.IsActiveInTree) return false;
        HideGuide();
        return true;
    }

    void HideGuide()
    {
        guidePanel.Hide();
        if (isFirstDay) visionTypePanel.ShowPanel();
    }

    void OnSaveButtonClick()
    {
        var message = World.Gallery.Save(guideImage.Art!, "新用户引导图");
        saveButton.SetText(message);
    }
}
