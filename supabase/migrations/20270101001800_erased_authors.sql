-- Whoever deletes her account leaves her messages in the chat, but not her name.
create function private.erase_author() returns trigger language plpgsql as $$
begin
  new.name := '';
  return new;
end $$;
create trigger erase_author before update of user_id on chat_messages
  for each row when (new.user_id is null) execute function private.erase_author();

-- those of accounts that were deleted before
update chat_messages set user_id = null where user_id is null and cid is not null;
