/*
 * Lets the player pick a guard card or an event's piece and ask the clan for it. The open tab
 * decides which prefab, height and data the list uses and which pick counts. The rows store their
 * picks in ClanDonateMgr, so a pick outlasts a change of tab. Request checks the pick against the
 * list at hand and hands it to ClanRequests.Ask, which first posts it in the clan's room and then
 * tells the server.
 */
namespace Snoutkin.Client;

/// <summary>Asks the clan for a card or a piece.</summary>
public sealed class ClanDonatePopup : UIWin
{
    /// <summary>
    /// Tab positions that also serve as the list's prefab indices, so tabs and prefabs must stand
    /// in the same order.
    /// </summary>
    private const int Cards = 0, Pieces = 1;
    private const int LimitReached = 15060;

    [Child("Panel/Content/Info")] private Button _infoBtn = null!;
    [Child("Panel/Content/Info/RedMark")] private Node _redDot = null!;
    [Child("Panel/Content/Request")] private Button _requestBtn = null!;
    [Child("Panel/Content/Count")] private Text _countText = null!;
    [Child("Panel/Content/NoDataHint")] private Node _noDataView = null!;
    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;

    private List<GuardCardGroupData> _cardList = [];
    private List<ClanDonatePieceData> _pieceList = [];
    private int _tableIndex;

    private static ClanDonateMgr Donations => ClanDonateMgr.Instance;

    protected override void OnAwake()
    {
        _infoBtn.OnClick += () =>
        {
            _redDot.SetActive(false);
            UIManager.Open(WinID.ClanDonateMsg);
        };
        _requestBtn.OnClick += Request;
        _tabGroup.onChanged = OnTabChanged;
        _vList.GetItemPrefabIndex = _ => _tableIndex;
        _vList.GetItemSize = index => _tableIndex == Cards ? ClanDonateCardListItem.HeightOf(_cardList[index]) : ClanDonatePieceListItem.HeightOf(_pieceList[index]);
        // An index beyond the current list leaves the row untouched.
        _vList.OnRequestItem = item =>
        {
            if (_tableIndex == Cards && item.Index < _cardList.Count)
                item.gameObject.Get<ClanDonateCardListItem>()!.SetData(_cardList[item.Index]);
            else if (_tableIndex == Pieces && item.Index < _pieceList.Count)
                item.gameObject.Get<ClanDonatePieceListItem>()!.SetData(_pieceList[item.Index]);
        };
        base.OnAwake();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Request locks the button and does not unlock it, so each opening has to.
        Utils.SetButtonLocked(_requestBtn, false);
        _tabGroup.SelectedIndex = Cards;
        _redDot.SetActive(Donations.isHadMessage);
        var info = Donations.GetDonateInfo((int)ModuleType.GuardCard);
        _countText.Content = StringUtils.FormatLanguage("Clan.Donate.RequestTimes", StringUtils.Format("{0}/{1}", info?.times ?? 0, info?.limit ?? 0));
    }

    private void OnTabChanged(int index)
    {
        // A negative index names no tab; the one shown before stays in force.
        if (index < 0)
            return;
        _tableIndex = index;
        // This count is for guard cards only; on the other tab each row shows the count of its own
        // event.
        _countText.Node.SetActive(index == Cards);
        if (index == Pieces)
        {
            _pieceList = Donations.GetPieceList();
            Rebuild(_pieceList.Count);
        }
        else if (GuardCardMgr.Instance.Data != null)
            ShowCards();
        else
        {
            // Empties the list while the cards load. By the time they come, the window may be gone
            // or the other tab open, and the callback checks both.
            Rebuild(0);
            GuardCardMgr.Instance.GetGuardCardInfo(data =>
            {
                if (data != null && this.IsAlive() && _tableIndex == Cards)
                    ShowCards();
            }, isShowLoading: true);
        }
    }

    /// <summary>
    /// The sets arrive later. If the pieces are open by then, the answer is dropped, as the list
    /// would otherwise be rebuilt with the number of sets over rows of pieces.
    /// </summary>
    private void ShowCards() => StartRoutine(GuardCardMgr.Instance.GetAllUnCompleteGroup(sets =>
    {
        if (_tableIndex != Cards)
            return;
        _cardList = sets;
        Rebuild(sets.Count);
    }));

    private void Rebuild(int count)
    {
        _vList.Rebuild(count);
        _noDataView.SetActive(count == 0);
    }

    private void Request()
    {
        // The room is checked first, so its tip appears even when nothing is picked. Without a
        // valid pick the tap does nothing.
        if (!ClanRequests.CheckRoom() || Chosen() is not var (request, property))
            return;
        // The limit is looked at only after a first request: 3 of 3 stops here, while 0 of 0 or a
        // missing info goes on.
        if (Donations.GetDonateInfo(request.moduleType) is { times: >= 1 } info && info.times >= info.limit)
        {
            TopTip.Show(Language.GetText("ERROR." + LimitReached.ToString(System.Globalization.CultureInfo.InvariantCulture), true), 2);
            return;
        }
        // Asking can wait up to ten seconds for the message to appear in the room, and a second
        // tap in that time would ask twice.
        Utils.SetButtonLocked(_requestBtn, true);
        // Runs outside the window, hence the check that the window still exists. The callback
        // ignores the answer, so the window also closes when none came.
        CoroutineProxy.Start(ClanRequests.Ask(request, property, _ =>
        {
            if (this.IsAlive() && IsOpened)
                CloseWithoutParam();
        }));
    }

    /// <summary>What was picked on the open tab, even if that was some time ago, as long as it can still be asked for.</summary>
    private (ClanDonateParam Request, PropertyType Property)? Chosen()
    {
        if (_tableIndex == Cards)
            return Donations.selectedGuardCardData is { } card && _cardList.Exists(set => set.CardDatas.Exists(other => other.Id == card.Id))
                ? (new ClanDonateParam(ModuleType.GuardCard, PropertyNames.GuardCard, (int)card.Id), PropertyType.GuardCard) : null;
        // Name and sub key are both compared, as magic tree pieces share one name while puzzle
        // pieces differ by name.
        return Donations.selectedPieceItemData is { } piece
            && _pieceList.Exists(row => row.pieceList.Exists(other => other.PropertyName == piece.PropertyName && other.SubKey == piece.SubKey))
            ? (new ClanDonateParam(ClanPieces.ModuleOf(piece.PropertyName), piece.PropertyName, piece.SubKey), PropertyNames.GetPropertyType(piece.PropertyName)) : null;
    }
}
