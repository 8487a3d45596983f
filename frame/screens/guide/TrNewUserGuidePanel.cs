namespace Whale.Frame;

/// <summary>A picture that shows new children and their parents how the training works. It can be saved as a file.</summary>
public sealed class TrNewUserGuidePanel : Component
{
    /// <summary>The guide is shown to children who have earned less experience than this.</summary>
    public int experienceThreshold = 50;

    /// <summary>Whether the child had no experience yet when the guide opened.</summary>
    bool isNewChild;

    public Node guidePanel;
    public required Picture guideImage;
    public required Button closeButton, saveButton;
    public required OvWeakVisionSwitchPanel visionTypePanel;

    protected override void OnCreate()
    {
        closeButton.OnClick(HideGuide);
        saveButton.OnClick(OnSaveButtonClick);
    }

    public bool ShouldShowGuide => Users.CurrentUser is { } user && user.Experience < experienceThreshold;

    public void ShowGuide()
    {
        // Checks the experience now, because the reward for signing in may increase it while the guide is open.
        isNewChild = Users.CurrentUser is { Experience: 0 };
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
        // The guide opens again on later days, but the type of amblyopia has to be confirmed only once.
        if (isNewChild) visionTypePanel.ShowPanel();
    }

    void OnSaveButtonClick()
    {
        // The message says where the file is, or that saving has failed.
        var message = World.Gallery.SaveAndDescribe(guideImage.Art!, "新用户引导图");
        saveButton.SetText(message);
    }
}
